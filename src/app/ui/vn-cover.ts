/*
 * Shows a picture that fills its box, or the first character of the name when there is no picture
 * or it fails to load. Both cases depend on `shown`, which starts as the given address and is
 * emptied by the image's `error` event.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';

/** The picture of a place, cut to the room that it is given. One without a picture shows its initials. */
@Component({
  selector: 'vn-cover',
  template: `
    @if (shown()) {
      <img alt="" loading="lazy" decoding="async" [src]="shown()" (error)="shown.set('')" />
    } @else {
      {{ initial() }}
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      overflow: hidden;
      font: var(--mat-sys-display-medium);
      font-weight: 600;
      color: color-mix(in srgb, var(--vn-brand) 60%, white);
      background: var(--vn-brand-wash);
    }

    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
})
export class VnCover {
  readonly name = input.required<string>();
  readonly image = input('');

  /**
   * Writable, unlike a `computed`, so a failed load can empty it. A new `image` sets it again,
   * which gives the next picture its own chance to load.
   */
  protected readonly shown = linkedSignal(() => this.image());
  protected readonly initial = computed(() => this.name().charAt(0));
}
