import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Dot that marks an icon when there is something new. Its content is read by screen readers only. */
@Component({
  selector: 'vn-news-dot',
  template: '<span class="vn-unseen"><ng-content /></span>',
  styles: `
    :host {
      position: absolute;
      top: -0.125rem;
      right: -0.125rem;
      box-sizing: border-box;
      width: 0.75rem;
      height: 0.75rem;
      border: 2px solid var(--mat-sys-surface-container-lowest);
      border-radius: 50%;
      background: var(--mat-sys-tertiary);

      @media (forced-colors: active) {
        border-color: Canvas;
        background: Highlight;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNewsDot {}
