import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import { mdiChevronDown } from '@mdi/js';

import { HOME } from '../../core/app-address';
import { AppNamePipe } from '../../core/app-name-pipe';
import { BoxSyncService } from '../../core/box-sync-service';
import { setUntilDestroyed } from '../../core/set-until-destroyed';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PageTitle } from '../../ui/page-title';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { AppMenu } from './app-menu';

/** Names of the open box and its app, with a menu of the box's other apps. */
@Component({
  selector: 'vn-app-title',
  imports: [AppNamePipe, MatMenu, MatMenuItem, MatMenuTrigger, RouterLink, TranslatePipe, VnIcon, VnAvatar],
  templateUrl: './vn-app-title.html',
  styleUrl: './vn-app-title.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Dashboards display the name of the box themselves, so the title is for screen readers only.
  host: { '[class.unseen]': 'appMenu.current()?.uri === home' },
})
export class VnAppTitle {
  protected readonly appMenu = inject(AppMenu);
  protected readonly box = inject(BoxSyncService).value;
  protected readonly more = mdiChevronDown;
  protected readonly home = HOME;

  /** Apps in the menu, which leaves out the basic apps, since the app bar has them. Empty while a basic app is open. */
  protected readonly others = computed(() => {
    const current = this.appMenu.current();
    return current && !this.appMenu.basic().includes(current)
      ? [...this.appMenu.content(), ...this.appMenu.extra()]
      : [];
  });

  constructor() {
    const appName = new AppNamePipe();
    const names = computed(() => {
      const app = this.appMenu.current();
      return [app && appName.transform(app), this.box()?.name].flatMap((name) => name || []);
    });
    setUntilDestroyed(inject(PageTitle).place, names);
  }
}
