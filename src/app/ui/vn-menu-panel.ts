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
 * What a menu holds that has more than menu items. To those who listen it is a dialog with the name of its button, and
 * its items are the buttons and links that they are. Tab reaches all of it, where it would close a plain menu, and only a
 * click on an item closes it.
 */
@Component({
  selector: 'vn-menu-panel',
  template: '<ng-content />',
  styleUrl: './vn-menu-panel.scss',
  // The panel around it is Material's.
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
    // Material brings the focus to menu items only.
    afterNextRender(() => {
      if (!this.host.querySelector('[mat-menu-item]') && !focusTrap.focusFirstTabbableElement()) {
        this.host.focus();
      }
    });
    // Material draws the panel anew with each opening, and items may still come.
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
