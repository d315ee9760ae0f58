/*
 * Renders one app as a router link, whose address, highlight and icon are computed from the `app`
 * input and the state that `AppMenu` shares with the other links.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AppNamePipe } from '../../core/app-name-pipe';
import type { AppRecord } from '../../core/app-record';
import { AppMenu } from './app-menu';
import { VnAppItem } from './vn-app-item';

/** Link to an app of the open box. */
@Component({
  selector: 'vn-app-link',
  imports: [AppNamePipe, RouterLink, VnAppItem],
  template: `
    <a class="vn-plain" [routerLink]="address()" [attr.aria-current]="isOpen() ? 'page' : null">
      <vn-app-item [icon]="icon()" [label]="app() | appName" [active]="isOpen()" />
    </a>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAppLink {
  private readonly appMenu = inject(AppMenu);

  readonly app = input.required<AppRecord>();

  protected readonly address = computed(() => this.appMenu.address(this.app()));
  /**
   * Also true while a child of this app is open: if the current app has `parent` 5, the link of
   * app 5 is active.
   */
  protected readonly isOpen = computed(() => this.appMenu.isOpen(this.app()));
  /**
   * Falls back to the ordinary icon if the app is closed or has no `activeIcon`.
   */
  protected readonly icon = computed(() => (this.isOpen() && this.app().activeIcon) || this.app().icon);
}
