import { CdkTrapFocus } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, ViewEncapsulation } from '@angular/core';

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
    '(click)': 'keepOpen($event)',
    '(keydown.tab)': '$event.stopPropagation()',
    '(keydown.shift.tab)': '$event.stopPropagation()',
  },
})
export class VnMenuPanel {
  protected keepOpen(event: Event): void {
    if (!(event.target as Element).closest('[mat-menu-item]')) {
      event.stopPropagation();
    }
  }
}
