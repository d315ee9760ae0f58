import { ChangeDetectionStrategy, Component, ElementRef, inject, signal } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { closePopover } from '../../ui/close-popover';
import { AppMenu } from './app-menu';
import { VnAppLink } from './vn-app-link';

/**
 * Popover with all apps of the open box. Buttons open it by its id; the browser closes it on Escape or a click outside.
 */
@Component({
  selector: 'vn-app-drawer',
  imports: [TranslatePipe, VnAppLink],
  templateUrl: './vn-app-drawer.html',
  styleUrl: './vn-app-drawer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    id: 'vn-app-drawer',
    popover: 'auto',
    '(beforetoggle)': 'wasOpened.set(true)',
    '(click)': 'closeBehind($event)',
  },
})
export class VnAppDrawer {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly appMenu = inject(AppMenu);
  /** Whether the drawer was ever opened. Nothing is rendered before that. */
  protected readonly wasOpened = signal(false);

  protected closeBehind({ target }: Event): void {
    if ((target as Element).closest('a')) {
      closePopover(this.element);
    }
  }
}
