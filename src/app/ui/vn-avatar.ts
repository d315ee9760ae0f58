import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, signal } from '@angular/core';

import { nextFrame } from '../core/next-frame';

/** URLs of pictures that were shown before. The browser should have them in its cache. */
const known = new Set<string>();

/**
 * Picture of a person or box, or the initials if there is no picture. Hidden from screen readers, since the name is
 * shown beside it.
 */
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
  readonly image = input('', { transform: (image: string | undefined) => image ?? '' });

  protected readonly shown = linkedSignal(() => this.image());
  protected readonly initials = computed(() =>
    this.name()
      .split(' ')
      .map((word) => word.charAt(0))
      .slice(0, 2)
      .join(''),
  );
  /**
   * Whether to load the picture. On slow devices, starting to load pictures would delay the rendering of the names
   * beside them.
   */
  protected readonly isDue = computed(() => known.has(this.shown()) || this.isDrawn());
  private readonly isDrawn = signal(false);

  constructor() {
    void nextFrame().then(() => {
      this.isDrawn.set(true);
      known.add(this.shown());
    });
  }
}
