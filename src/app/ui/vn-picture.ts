/*
 * Fills its host with the image, cropped to cover it, or centres a letter if `image` is empty. The
 * styles here give the host no width or height, and screen readers skip it, so the name has to be
 * readable elsewhere.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The picture of an Oxel or a context, or the first letter of one that has none. */
@Component({
  selector: 'vn-picture',
  template: `
    @if (image()) {
      <img alt="" loading="lazy" [src]="image()" />
    } @else {
      {{ letter() }}
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      place-items: center;
      overflow: hidden;
      border-radius: var(--mat-sys-corner-medium);
      font: var(--mat-sys-title-medium);
      color: var(--mat-sys-on-primary-container);
      background: var(--mat-sys-primary-container);
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
})
export class VnPicture {
  readonly image = input.required<string>();
  readonly name = input.required<string>();

  /**
   * `charAt(0)` of an empty name is an empty string, so no letter appears then. The name "garden"
   * gives "G".
   */
  protected readonly letter = computed(() => this.name().charAt(0).toUpperCase());
}
