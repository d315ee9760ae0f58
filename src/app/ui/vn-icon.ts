import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * Icon of `@mdi/js` in the colour of the surrounding text. Hidden from screen readers, so the element around it needs a
 * label.
 */
@Component({
  selector: 'vn-icon',
  template: `<svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="path()" /></svg>`,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      width: 1.5rem;
      height: 1.5rem;
    }

    svg {
      fill: currentColor;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnIcon {
  readonly path = input.required<string>();
}
