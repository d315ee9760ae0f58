import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** An icon of `@mdi/js`, in the colour of the text around it. What it means is told by its neighbour. */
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
