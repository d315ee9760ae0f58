import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';

import type { AudioDetail } from '../../../../contract/reports';
import type { Loading } from '../../../core/loading';
import { webAddress } from '../../../core/web-address';
import { TranslatePipe } from '../../../startup/translate-pipe';

/** The browser's own player. It stands there, with the focus, before there is something to play. */
@Component({
  selector: 'vn-recording-player',
  imports: [TranslatePipe],
  template: `
    <audio #sound autofocus controls preload="metadata" [attr.aria-label]="name()" (error)="halt()">
      {{ 'RECORDINGS.NO_PLAYER' | translate }}
    </audio>
    @if (details().answer() && !address()) {
      <p role="status">{{ 'RECORDINGS.NO_SOUND' | translate }}</p>
    } @else if (isHalted()) {
      <p role="alert">{{ details().failure()?.error ?? ('RECORDINGS.HALTED' | translate) }}</p>
      <button type="button" class="vn-button" [disabled]="details().underWay()" (click)="goOn()">
        {{ 'MISC.RETRY' | translate }}
      </button>
    }
  `,
  styleUrl: './vn-recording-player.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRecordingPlayer {
  readonly name = input.required<string>();
  readonly details = input.required<Loading<AudioDetail>>();

  private readonly sound = viewChild.required<ElementRef<HTMLAudioElement>>('sound');
  /** Good for a while. Each answer brings a new one, even where it reads the same. */
  protected readonly address = computed(() => webAddress(this.details().answer()?.signedURL ?? ''), {
    equal: () => false,
  });
  protected readonly isHalted = linkedSignal({ source: this.address, computation: () => false });

  constructor() {
    afterRenderEffect(() => {
      const address = this.address();
      if (address) {
        const sound = this.sound().nativeElement;
        const { currentTime } = sound;
        sound.src = address;
        // It begins there as soon as it can.
        sound.currentTime = currentTime;
      }
    });
  }

  protected halt(): void {
    const sound = this.sound().nativeElement;
    // The browser pauses it next, but it is to go on by itself.
    sound.autoplay = !sound.paused;
    this.isHalted.set(true);
  }

  /** The button goes as soon as there is a new address. */
  protected goOn(): void {
    this.sound().nativeElement.focus();
    void this.details().retry();
  }
}
