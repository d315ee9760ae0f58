import { HttpEvent, HttpEventType } from '@angular/common/http';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiCameraOutline, mdiRotateRight } from '@mdi/js';
import { ImageCropperComponent } from 'ngx-image-cropper';
import { Subscription } from 'rxjs';

import { isRefusal } from '../../session/failure-styles';
import { HttpHandler } from '../../session/http-handler';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../vn-icon';

/** Where the service keeps a picture, and a small version of it. */
export interface StoredPicture {
  link: string;
  icon: string;
}

/**
 * The picture of a person or a place, and the way to another one: picked, dropped or pasted, cut to a
 * square, and sent to the service. Whoever shows it saves the address that comes back.
 */
@Component({
  selector: 'vn-image-uploader',
  imports: [ImageCropperComponent, TranslatePipe, VnIcon],
  templateUrl: './vn-image-uploader.html',
  styleUrl: './vn-image-uploader.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.round]': 'isRound()',
    '(document:paste)': 'take($event.clipboardData, $event)',
    // Nobody else on the page may take what is dropped here.
    '(dragenter)': '$event.stopPropagation()',
    '(dragover)': '$event.preventDefault(); $event.stopPropagation()',
    '(drop)': '$event.preventDefault(); $event.stopPropagation(); take($event.dataTransfer, $event)',
  },
})
export class VnImageUploader {
  private readonly httpHandler = inject(HttpHandler);
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);

  /** What the picture is for, in the service's words. */
  readonly use = input.required<'userProfile' | 'userOxel' | 'spProfile'>();
  /** What it belongs to, where the service wants to know. */
  readonly serviceId = input<number | string>();
  /** The present picture. */
  readonly image = input('');
  readonly uploaded = output<StoredPicture>();

  private readonly picked = signal<File | undefined>(undefined);
  private readonly cropper = viewChild(ImageCropperComponent);
  private readonly next = viewChild<ElementRef<HTMLElement>>('next');
  private upload?: Subscription;

  /** Being cut or sent; until then, and afterwards, there is none. */
  readonly file = this.picked.asReadonly();

  /** Photographs stay small, everything else keeps what shines through. */
  protected readonly format = computed(() => (this.file()?.type === 'image/jpeg' ? 'jpeg' : 'png'));
  protected readonly isRound = computed(() => this.use() === 'userProfile');
  /** As the picture is drawn, which takes a moment; `turns` is what the user wants. */
  protected readonly quarterTurns = signal(0);
  private turns = 0;
  private readonly isDrawn = signal(false);
  /** How much of it has been sent, in hundredths. */
  protected readonly progress = signal<number | undefined>(undefined);
  protected readonly isReady = computed(() => this.isDrawn() && this.progress() === undefined);
  protected readonly failure = signal('');
  protected readonly icons = { camera: mdiCameraOutline, turn: mdiRotateRight };

  constructor() {
    inject(DestroyRef).onDestroy(() => this.upload?.unsubscribe());
  }

  /** Anything but a picture is left to whoever else wants it: text that is pasted into a field. */
  protected take(source: { files: FileList | null } | null, event?: Event): void {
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

  protected async send(): Promise<void> {
    if (!this.isReady()) {
      return;
    }
    this.failure.set('');
    this.progress.set(0);
    const cut = await this.cropper()?.crop('blob');
    if (this.progress() === undefined) {
      // It was given up meanwhile.
      return;
    }
    if (!cut?.blob) {
      this.fail(this.translations.get('PICTURE.FAILED'));
      return;
    }
    this.upload = this.httpHandler.upload('user/upload', this.form(cut.blob)).subscribe({
      next: (event) => this.follow(event),
      error: () => this.fail(this.translations.get('PICTURE.FAILED')),
    });
  }

  protected cancel(): void {
    this.upload?.unsubscribe();
    this.progress.set(undefined);
    this.failure.set('');
    this.picked.set(undefined);
    this.moveFocus();
  }

  protected giveUpUnreadable(): void {
    this.cancel();
    this.failure.set(this.translations.get('PICTURE.UNREADABLE'));
  }

  /** What had it has left the page. */
  private moveFocus(): void {
    afterNextRender(() => this.next()?.nativeElement.focus(), { injector: this.injector });
  }

  private form(picture: Blob): FormData {
    const form = new FormData();
    form.append('file', picture, `picture.${this.format()}`);
    form.append('userAction', this.use());
    const serviceId = this.serviceId();
    if (serviceId !== undefined) {
      form.append('serviceId', String(serviceId));
    }
    return form;
  }

  private follow(event: HttpEvent<unknown>): void {
    if (event.type === HttpEventType.UploadProgress) {
      this.progress.set(Math.floor((100 * event.loaded) / (event.total ?? Infinity)));
    } else if (event.type === HttpEventType.Response) {
      this.finish(event.body);
    }
  }

  private finish(reply: unknown): void {
    if (isRefusal(reply)) {
      this.fail(reply.error);
    } else if (!reply) {
      this.fail(this.translations.get('PICTURE.FAILED'));
    } else {
      this.cancel();
      this.uploaded.emit(reply as StoredPicture);
    }
  }

  /** The picture stays as it was cut, to be sent again. */
  private fail(reason: string): void {
    this.progress.set(undefined);
    this.failure.set(reason);
  }
}
