import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiApps, mdiCompassOutline, mdiHomeOutline, mdiMessageText, mdiMessageTextOutline } from '@mdi/js';

import { AppNamePipe } from '../../core/app-name-pipe';
import { Broadcaster } from '../../core/broadcaster';
import { TranslatePipe } from '../../startup/translate-pipe';
import { AppMenu } from './app-menu';
import { VnAppItem } from './vn-app-item';
import { VnSpeedDial } from './vn-speed-dial';

/** Tab row of a narrow window, which displays either the messages or the open app. The "+" button is in its middle. */
@Component({
  selector: 'vn-app-list-row',
  imports: [AppNamePipe, RouterLink, TranslatePipe, VnAppItem, VnSpeedDial],
  templateUrl: './vn-app-list-row.html',
  styleUrl: './vn-app-list-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAppListRow {
  protected readonly appMenu = inject(AppMenu);
  protected readonly broadcaster = inject(Broadcaster);

  /** Whether the messages are displayed instead of the open app. */
  readonly messages = input.required<boolean>();
  /** Whether there are new messages that the user has not looked at yet. */
  readonly news = input.required<boolean>();

  protected readonly icons = {
    apps: mdiApps,
    explorer: mdiCompassOutline,
    home: mdiHomeOutline,
    messages: mdiMessageTextOutline,
    openMessages: mdiMessageText,
  };
}
