import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import { Loading } from '../core/loading';
import { VnLoading } from './vn-loading';

/**
 * A page of another application, which gets to know who frames it, but not at which address. It has no `sandbox`: people sign
 * in, open windows, save and print there, and browsers let it take the place of our own page only when somebody clicks.
 */
@Component({
  selector: 'vn-frame',
  imports: [VnLoading],
  template: `
    @if (arrival.underWay()) {
      <vn-loading [of]="arrival" />
    }
    @for (address of [trusted()]; track address) {
      <iframe
        #frame
        allow="clipboard-write; encrypted-media; fullscreen; picture-in-picture"
        referrerpolicy="strict-origin"
        [src]="address"
        [title]="name()"
        [attr.name]="frameName()"
        (load)="onLoad(frame)"
      ></iframe>
    }
  `,
  styleUrl: './vn-frame.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFrame {
  private readonly sanitizer = inject(DomSanitizer);

  /** Whoever hands it over knows where it leads. */
  readonly address = input.required<string>();
  /** For screen readers. */
  readonly name = input.required<string>();
  /** For the pages of one application, which find each other by it. */
  readonly frameName = input<string>();
  /** Each time that a page is there, also when somebody went on to it within the frame. */
  readonly arrived = output();

  /** In a frame of its own: another page in the same one would be a step of the browser's way back. */
  protected readonly trusted = computed(() => this.sanitizer.bypassSecurityTrustResourceUrl(this.address()));
  protected readonly arrival = new Loading<true>();
  private arrive?: (arrived: true) => void;

  constructor() {
    effect(() => {
      this.address();
      untracked(() => this.arrival.ask(() => new Promise((resolve) => (this.arrive = resolve))));
    });
  }

  /** Browsers tell also that an empty frame is there. */
  protected onLoad({ src }: HTMLIFrameElement): void {
    if (src) {
      this.arrive?.(true);
      this.arrived.emit();
    }
  }
}
