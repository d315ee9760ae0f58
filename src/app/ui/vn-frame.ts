import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import { Loading } from '../core/loading';
import { nextFrame } from '../core/next-frame';
import { VnLoading } from './vn-loading';

/**
 * Embeds a page of another application. The frame has no `sandbox`, since users sign in, open windows, save and print
 * in it. Browsers still prevent the page from navigating the whole window, unless the user has clicked in it.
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
  host: { '(window:blur)': 'noticeUse()' },
})
export class VnFrame {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sanitizer = inject(DomSanitizer);

  /** URL of the page. It is not checked, so the caller must trust it. */
  readonly address = input.required<string>();
  /** Title of the frame for screen readers. */
  readonly name = input.required<string>();
  /** Window name, by which pages of the same application find each other. */
  readonly frameName = input<string>();
  /** Fires after each page load, including navigation within the frame. */
  readonly arrived = output();
  /** Fires when the user clicks into the page or reaches it by keyboard, and may type something there. */
  readonly used = output();

  /** Each URL gets a new `<iframe>`. Changing `src` of the old one would add a history entry. */
  protected readonly trusted = computed(() => this.sanitizer.bypassSecurityTrustResourceUrl(this.address()));
  protected readonly arrival = new Loading<true>();
  private arrive?: (arrived: true) => void;

  constructor() {
    effect(() => {
      this.address();
      untracked(() => this.arrival.ask(() => new Promise((resolve) => (this.arrive = resolve))));
    });
  }

  /** Called when the window loses the focus, as it does when the page in the frame gets it. */
  protected async noticeUse(): Promise<void> {
    if (!this.hasFocus()) {
      // Some browsers update `activeElement` only afterwards. Waiting in all of them would miss a quick click elsewhere.
      await nextFrame();
    }
    if (this.hasFocus()) {
      this.used.emit();
    }
  }

  private hasFocus(): boolean {
    return this.host.contains(document.activeElement);
  }

  /** Ignores an empty frame, for which browsers fire `load` too. */
  protected onLoad({ src }: HTMLIFrameElement): void {
    if (src) {
      this.arrive?.(true);
      this.arrived.emit();
    }
  }
}
