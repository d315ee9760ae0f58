import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { mdiCameraOutline, mdiRotateRight } from '@mdi/js';
import { Dimensions, ImageCropperComponent } from 'ngx-image-cropper';

import { OwnFailure, isBug, shownFailure } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../vn-icon';
import { VnFileButton } from './vn-file-button';

/**
 * Stores the cropped picture. `reportProgress` takes percent. `abortSignal` is aborted when the user cancels or leaves.
 */
export type TakePicture = (
  picture: File,
  abortSignal: AbortSignal,
  reportProgress: (progress: number) => void,
) => unknown;

/**
 * Shows a picture, and lets the user replace it by one that is picked, dropped or pasted, and cropped to a square or
 * another `proportion`. `take` stores the result. If that fails, the user can crop again.
 */
@Component({
  selector: 'vn-image-uploader',
  imports: [ImageCropperComponent, TranslatePipe, VnFileButton, VnIcon],
  templateUrl: './vn-image-uploader.html',
  styleUrl: './vn-image-uploader.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.large]': 'large()',
    '[class.round]': 'round()',
    '[style.--proportion]': 'proportion()',
    '(document:paste)': 'pick($event.clipboardData?.files, $event)',
    // Keep files that are dropped here from other drop areas of the page.
    '(dragenter)': '$event.stopPropagation()',
    '(dragover)': '$event.preventDefault(); $event.stopPropagation()',
    '(drop)': '$event.preventDefault(); $event.stopPropagation(); pick($event.dataTransfer?.files, $event)',
  },
})
export class VnImageUploader {
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);

  /** URL of the current picture. */
  readonly image = input('');
  /** Shows the picture as a circle. */
  readonly round = input(false, { transform: booleanAttribute });
  /** Shows a larger picture, for a dialog that contains nothing else. */
  readonly large = input(false, { transform: booleanAttribute });
  /** Width divided by height. */
  readonly proportion = input(1);
  readonly take = input.required<TakePicture>();

  private readonly picked = signal<File | undefined>(undefined);
  private readonly cropper = viewChild(ImageCropperComponent);
  private readonly next = viewChild<ElementRef<HTMLElement>>('next');
  private taking?: AbortController;

  /** The picked file, while it is being cropped and stored. */
  readonly file = this.picked.asReadonly();

  /** JPEG keeps photographs small, PNG keeps transparency. */
  protected readonly format = computed(() => (this.file()?.type === 'image/jpeg' ? 'jpeg' : 'png'));
  /** Size of the picked picture in pixels, once it has loaded. */
  protected readonly size = signal<Dimensions | undefined>(undefined);
  /** Quarter turns that the cropper is rendering. `turns` are those that the user has asked for. */
  protected readonly quarterTurns = signal(0);
  private turns = 0;
  private readonly isDrawn = signal(false);
  /** Upload progress in percent. `undefined` if no upload is running. */
  protected readonly progress = signal<number | undefined>(undefined);
  protected readonly isReady = computed(() => this.isDrawn() && this.progress() === undefined);
  protected readonly failure = signal('');
  protected readonly icons = { camera: mdiCameraOutline, turn: mdiRotateRight };

  constructor() {
    inject(DestroyRef).onDestroy(() => this.taking?.abort());
  }

  /** Takes the first image. Everything else is left to other listeners, such as text that is pasted into a field. */
  protected pick(files: Iterable<File> = [], event?: Event): void {
    const picture = [...files].find(({ type }) => type.startsWith('image/'));
    if (picture && !this.file()) {
      event?.preventDefault();
      this.failure.set('');
      this.turns = 0;
      this.quarterTurns.set(0);
      this.isDrawn.set(false);
      this.size.set(undefined);
      this.picked.set(picture);
      this.moveFocus();
    }
  }

  protected turn(): void {
    this.turns = (this.turns + 1) % 4;
    if (this.isDrawn()) {
      this.draw();
    }
  }

  /** Passes rotations to the cropper one at a time: if several ran at once, the slowest would win, not the latest. */
  protected draw(): void {
    this.isDrawn.set(this.turns === this.quarterTurns());
    this.quarterTurns.set(this.turns);
  }

  protected async cut(): Promise<void> {
    if (!this.isReady()) {
      return;
    }
    this.failure.set('');
    this.progress.set(0);
    const { signal: abortSignal } = (this.taking = new AbortController());
    try {
      const picture = await this.cropped();
      if (!abortSignal.aborted) {
        await this.take()(picture, abortSignal, (progress) => this.progress.set(progress));
      }
      if (!abortSignal.aborted) {
        this.cancel();
      }
    } catch (failure) {
      const shown = shownFailure(failure, this.translations, 'PICTURE.FAILED');
      if (!abortSignal.aborted) {
        this.progress.set(undefined);
        this.failure.set(shown.error);
      }
      if (isBug(failure)) {
        throw failure;
      }
    }
  }

  protected cancel(): void {
    this.taking?.abort();
    this.progress.set(undefined);
    this.failure.set('');
    this.picked.set(undefined);
    this.moveFocus();
  }

  protected giveUpUnreadable(): void {
    this.cancel();
    this.failure.set(this.translations.get('PICTURE.UNREADABLE'));
  }

  private async cropped(): Promise<File> {
    const cut = await this.cropper()?.crop('blob');
    if (!cut?.blob) {
      throw new OwnFailure('PICTURE.FAILED');
    }
    return new File([cut.blob], `picture.${this.format()}`, { type: cut.blob.type });
  }

  /** Focuses the next control, since the focused one is removed from the page. */
  private moveFocus(): void {
    afterNextRender(() => this.next()?.nativeElement.focus(), { injector: this.injector });
  }
}
