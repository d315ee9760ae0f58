import { Injectable, computed, inject, signal } from '@angular/core';

import { appAddress } from '../../core/app-address';
import type { AppRecord } from '../../core/app-record';
import { Appdatasynch } from '../../core/appdatasynch';
import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { WidgetMetadataService } from '../../core/widget-metadata-service';
import { readStored } from '../../session/stored';
import { BoxApps } from '../../stores/box-apps';

const SELECTED = 'selectedApp';

/**
 * Links to apps. The app drawer has all apps of the open box; the app bar has the basic ones, such as the dashboard,
 * and the last other app that the user opened.
 */
@Injectable({ providedIn: 'root' })
export class AppMenu {
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly appdatasynch = inject(Appdatasynch);
  private readonly boxApps = inject(BoxApps);
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  /**
   * Id of the app that was opened last, not counting basic apps such as the dashboard. A click on a basic app in the
   * app bar resets it.
   */
  private readonly selected = signal(readStored<{ id: number }>(SELECTED, { id: 0 })?.id);

  /** Id of the open box, `undefined` at the top level above all Oxels, which has apps of its own. */
  private readonly box = computed(() => this.boxSyncService.value()?.objid || undefined);
  private readonly apps = computed(() => this.boxApps.of(this.boxSyncService.value() ?? rootBox));
  private readonly ownApps = this.widgetMetadataService.getGroupedApps(undefined).oxel_basic;

  readonly current = computed(() => this.appdatasynch.value()?.app);
  readonly basic = computed(() => (this.box() ? this.apps().basic : this.ownApps));
  readonly content = computed(() => (this.box() ? this.apps().content : []));
  readonly extra = computed(() => this.apps().extra);
  readonly pinned = computed(() =>
    [...this.content(), ...this.extra()].find(({ id }) => id === this.selected()),
  );

  constructor() {
    this.appdatasynch.changes.subscribe((open) => {
      if (open && open.app.orientation !== 'x') {
        this.pin(open.app.parent ?? open.app.id);
      }
    });
  }

  isOpen({ id }: AppRecord): boolean {
    const current = this.current();
    return id === (current?.parent ?? current?.id);
  }

  /** Router link to an app in the open box, or at the top level above all Oxels. */
  address({ uri }: AppRecord): (string | number)[] {
    return appAddress(this.box() ?? '', uri);
  }

  /** Adds a link to the app bar, which is kept across reloads. */
  private pin(id: number): void {
    this.selected.set(id);
    localStorage.setItem(SELECTED, JSON.stringify({ id }));
  }

  unpin(): void {
    this.selected.set(undefined);
    localStorage.removeItem(SELECTED);
  }
}
