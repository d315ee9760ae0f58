/*
 * Supplies the template of the app bar with its icons and three injected services, and holds no
 * changing state itself. What is open or pinned lives in `AppMenu`, a single instance for the
 * whole application, so the bar shows the same selection as the tab row and the drawer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { mdiApps, mdiCellphoneArrowDown, mdiCompassOutline, mdiHelpCircleOutline } from '@mdi/js';

import { SupportChat } from '../../session/support-chat';
import { TranslatePipe } from '../../startup/translate-pipe';
import { AppMenu } from './app-menu';
import { PhoneApp } from './phone-app';
import { VnAppItem } from './vn-app-item';
import { VnAppLink } from './vn-app-link';
import { VnSpeedDial } from './vn-speed-dial';

/** App bar beside the page, for wide windows. */
@Component({
  selector: 'vn-app-list',
  imports: [TranslatePipe, VnAppItem, VnAppLink, VnSpeedDial],
  templateUrl: './vn-app-list.html',
  styleUrl: './vn-app-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAppList {
  protected readonly appMenu = inject(AppMenu);
  protected readonly phoneApp = inject(PhoneApp);
  protected readonly supportChat = inject(SupportChat);

  /**
   * SVG path strings, the form that `vn-app-item` expects for its `icon` input.
   */
  protected readonly icons = {
    apps: mdiApps,
    download: mdiCellphoneArrowDown,
    explorer: mdiCompassOutline,
    help: mdiHelpCircleOutline,
  };
}
