import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, signal } from '@angular/core';

import { nextFrame } from '../core/next-frame';

/** Pictures that were shown already: the browser has them at hand. */
const known = new Set<string>();

/** The picture of a person or a place, or the initials where there is none to show. The name stands beside it. */
@Component({
  selector: 'vn-avatar',
  template: `
    @if (shown()) {
      <img
        alt=""
        loading="lazy"
        decoding="async"
        [attr.src]="isDue() ? shown() : null"
        (error)="shown.set('')"
      />
    } @else {
      {{ initials() }}
    }
  `,
  styleUrl: './vn-avatar.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
})
export class VnAvatar {
  readonly name = input.required<string>();
  readonly image = input('');

  protected readonly shown = linkedSignal(() => this.image());
  protected readonly initials = computed(() =>
    this.name()
      .split(' ')
      .map((word) => word.charAt(0))
      .slice(0, 2)
      .join(''),
  );
  /** To begin loading a picture takes a slow device longer than to draw the name beside it. */
  protected readonly isDue = computed(() => known.has(this.shown()) || this.isDrawn());
  private readonly isDrawn = signal(false);

  constructor() {
    void nextFrame().then(() => {
      this.isDrawn.set(true);
      known.add(this.shown());
    });
  }
}
