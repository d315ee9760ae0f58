import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiApps } from '@mdi/js';

import { appAddress } from '../../core/app-address';
import { AppNamePipe } from '../../core/app-name-pipe';
import type { AppRecord } from '../../core/app-record';
import type { OpenBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxApps } from '../../stores/box-apps';
import { VnCardRow } from '../../ui/lists/vn-card-row';
import { VnIcon } from '../../ui/vn-icon';

/**
 * Links to the apps of a box: those for content such as media and notes, which every box has, and those that were added
 * to this one.
 */
@Component({
  selector: 'vn-vontrel-place-summary-apps',
  imports: [AppNamePipe, RouterLink, TranslatePipe, VnCardRow, VnIcon],
  templateUrl: './vn-vontrel-place-summary-apps.html',
  styleUrl: './vn-vontrel-place-summary-apps.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryApps {
  private readonly boxApps = inject(BoxApps);

  readonly box = input.required<OpenBox>();

  protected readonly apps = computed(() => this.boxApps.of(this.box()));

  protected readonly parts = computed(() => {
    const { content, extra } = this.apps();
    return [
      { label: 'PHRASE.DEFAULT_APPS' as const, links: this.links(content) },
      { label: 'PHRASE.CUSTOM_APP' as const, links: this.links(extra) },
    ].filter(({ links }) => links.length > 0);
  });
  protected readonly icon = mdiApps;

  private links(apps: readonly AppRecord[]) {
    return apps.map((app) => ({ app, address: appAddress(this.box().objid, app.uri) }));
  }
}
