import { CdkTrapFocus } from '@angular/cdk/a11y';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  afterEveryRender,
  afterNextRender,
  inject,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatMenu } from '@angular/material/menu';

import { outlived } from './outlived';

/**
 * Content of a menu with other controls than menu items, such as checkboxes. Screen readers treat it as a dialog, and
 * Tab moves through its controls. A click inside closes the menu only if it is on a menu item.
 */
@Component({
  selector: 'vn-menu-panel',
  template: '<ng-content />',
  styleUrl: './vn-menu-panel.scss',
  // The styles apply to the surrounding panel of Angular Material, which is outside of this component.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [CdkTrapFocus],
  host: {
    tabindex: '-1',
    '(click)': 'keepOpen($event)',
    '(keydown.tab)': '$event.stopPropagation()',
    '(keydown.shift.tab)': '$event.stopPropagation()',
  },
})
export class VnMenuPanel {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly menu = inject(MatMenu);

  constructor() {
    const { focusTrap } = inject(CdkTrapFocus);
    // Focus the first control if the panel has no menu items. Angular Material only focuses menu items.
    afterNextRender(() => {
      if (!this.host.querySelector('[mat-menu-item]') && !focusTrap.focusFirstTabbableElement()) {
        this.host.focus();
      }
    });
    // Repeat this after each render: Angular Material creates its panel anew each time the menu opens, and items may be
    // added later.
    afterEveryRender(() => this.becomeDialog());
    outlived()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.menu.closed.emit());
  }

  private becomeDialog(): void {
    const { panelId } = this.menu;
    const panel = this.host.closest('.mat-mdc-menu-panel');
    const opener = document.querySelector(`[aria-controls='${panelId}']`);
    if (panel && opener) {
      opener.id ||= `${panelId}-opener`;
      opener.setAttribute('aria-haspopup', 'dialog');
      panel.setAttribute('role', 'dialog');
      panel.setAttribute('aria-labelledby', opener.id);
    }
    this.host.querySelectorAll('[role=menuitem]').forEach((item) => item.removeAttribute('role'));
  }

  protected keepOpen(event: Event): void {
    if (!(event.target as Element).closest('[mat-menu-item]')) {
      event.stopPropagation();
    }
  }
}
