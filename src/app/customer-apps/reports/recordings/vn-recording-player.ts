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

/**
 * The browser's audio player. It is rendered before the sound is loaded, so that it can take the focus when the dialog
 * opens.
 */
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
  /**
   * URL of the sound, which is valid for a limited time. `equal` makes each response reload the player, even if the URL
   * is unchanged.
   */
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
        // The browser seeks to this position once it has loaded the sound.
        sound.currentTime = currentTime;
      }
    });
  }

  protected halt(): void {
    const sound = this.sound().nativeElement;
    // The browser is about to pause the sound because of the error. If it was playing, `autoplay` continues after a
    // retry.
    sound.autoplay = !sound.paused;
    this.isHalted.set(true);
  }

  /** Loads a new URL. This removes the retry button, so the player takes the focus first. */
  protected goOn(): void {
    this.sound().nativeElement.focus();
    void this.details().retry();
  }
}
