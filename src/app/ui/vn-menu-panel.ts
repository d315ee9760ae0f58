import { CdkTrapFocus } from '@angular/cdk/a11y';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  afterNextRender,
  inject,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatMenu } from '@angular/material/menu';

import { outlived } from './outlived';

/**
 * What a menu holds that has more than menu items. Tab reaches all of it, where it would close a plain menu,
 * and only a click on an item closes it.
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
  constructor() {
    const { focusTrap } = inject(CdkTrapFocus);
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Material brings the focus to menu items only.
    afterNextRender(() => {
      if (!host.querySelector('[mat-menu-item]') && !focusTrap.focusFirstTabbableElement()) {
        host.focus();
      }
    });

    const menu = inject(MatMenu);
    outlived()
      .pipe(takeUntilDestroyed())
      .subscribe(() => menu.closed.emit());
  }

  protected keepOpen(event: Event): void {
    if (!(event.target as Element).closest('[mat-menu-item]')) {
      event.stopPropagation();
    }
  }
}
