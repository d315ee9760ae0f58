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
import { ImageCropperComponent } from 'ngx-image-cropper';

import { RequestFailure, shownFailure } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../vn-icon';

/**
 * Takes a picture that was cut. While that is under way it can `tell` how far it is, in hundredths, and ends when the
 * user has `left`.
 */
export type TakePicture = (picture: File, left: AbortSignal, tell: (progress: number) => void) => unknown;

/**
 * The picture of a person or a place, and the way to another one: picked, dropped or pasted, and cut to a square, or
 * to another `proportion`. What becomes of it is up to whoever shows it. Until that went well it can be cut anew.
 */
@Component({
  selector: 'vn-image-uploader',
  imports: [ImageCropperComponent, TranslatePipe, VnIcon],
  templateUrl: './vn-image-uploader.html',
  styleUrl: './vn-image-uploader.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.large]': 'large()',
    '[class.round]': 'round()',
    '[style.--proportion]': 'proportion()',
    '(document:paste)': 'pick($event.clipboardData, $event)',
    // Nobody else on the page may take what is dropped here.
    '(dragenter)': '$event.stopPropagation()',
    '(dragover)': '$event.preventDefault(); $event.stopPropagation()',
    '(drop)': '$event.preventDefault(); $event.stopPropagation(); pick($event.dataTransfer, $event)',
  },
})
export class VnImageUploader {
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);

  /** The present picture. */
  readonly image = input('');
  /** It is shown as a circle. */
  readonly round = input(false, { transform: booleanAttribute });
  /** It has a dialog of its own. */
  readonly large = input(false, { transform: booleanAttribute });
  /** How much wider than high it is. */
  readonly proportion = input(1);
  readonly take = input.required<TakePicture>();

  private readonly picked = signal<File | undefined>(undefined);
  private readonly cropper = viewChild(ImageCropperComponent);
  private readonly next = viewChild<ElementRef<HTMLElement>>('next');
  private taking?: AbortController;

  /** Being cut or taken; until then, and afterwards, there is none. */
  readonly file = this.picked.asReadonly();

  /** Photographs stay small, everything else keeps what shines through. */
  protected readonly format = computed(() => (this.file()?.type === 'image/jpeg' ? 'jpeg' : 'png'));
  /** As the picture is drawn, which takes a moment; `turns` is what the user wants. */
  protected readonly quarterTurns = signal(0);
  private turns = 0;
  private readonly isDrawn = signal(false);
  /** How much of it has been taken, in hundredths. */
  protected readonly progress = signal<number | undefined>(undefined);
  protected readonly isReady = computed(() => this.isDrawn() && this.progress() === undefined);
  protected readonly failure = signal('');
  protected readonly icons = { camera: mdiCameraOutline, turn: mdiRotateRight };

  constructor() {
    inject(DestroyRef).onDestroy(() => this.taking?.abort());
  }

  /** Anything but a picture is left to whoever else wants it: text that is pasted into a field. */
  protected pick(source: { files: FileList | null } | null, event?: Event): void {
    const picture = [...(source?.files ?? [])].find(({ type }) => type.startsWith('image/'));
    if (picture && !this.file()) {
      event?.preventDefault();
      this.failure.set('');
      this.turns = 0;
      this.quarterTurns.set(0);
      this.isDrawn.set(false);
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

  /** One turn at a time: the cropper would end with the one that took longest, not with the last. */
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
    const { signal: left } = (this.taking = new AbortController());
    try {
      const picture = await this.cropped();
      if (!left.aborted) {
        await this.take()(picture, left, (progress) => this.progress.set(progress));
      }
      if (!left.aborted) {
        this.cancel();
      }
    } catch (failure) {
      const told = shownFailure(failure, this.translations.get('PICTURE.FAILED'));
      if (!left.aborted) {
        this.progress.set(undefined);
        this.failure.set(told.error);
      }
      if (told !== failure) {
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
      throw { error: this.translations.get('PICTURE.FAILED') } satisfies RequestFailure;
    }
    return new File([cut.blob], `picture.${this.format()}`, { type: cut.blob.type });
  }

  /** What had it has left the page. */
  private moveFocus(): void {
    afterNextRender(() => this.next()?.nativeElement.focus(), { injector: this.injector });
  }
}
