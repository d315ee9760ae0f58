import { Injectable } from '@angular/core';

import type { ExtraApp } from '../../contract/boxes';
import type { AppRecord, AppTab } from './app-record';
import { MESSAGES, apps } from './apps';
import { Creation, creationWith } from './creations';
import { sameId } from './ids';

/** Default apps of all boxes that belong to the same brand. Each list is sorted by `order`. */
export interface GroupedApps {
  /** Apps at the root above all Oxels. */
  oxel_basic: readonly AppRecord[];
  /** Apps that every box has in its app bar. */
  box_basic: readonly AppRecord[];
  /** Apps for the content of a box, which are not in its app bar but in the list of all apps. */
  box_message: readonly AppRecord[];
}

/** Finds apps, and tells which of them a box shows and what can be created in them. */
@Injectable({ providedIn: 'root' })
export class WidgetMetadataService {
  getAppById(id: number): AppRecord | undefined {
    return apps.find((app) => app.id === id);
  }

  getAppByURI(uri: string, layer: AppRecord['layer']): AppRecord | undefined {
    return apps.find((app) => app.uri === uri && app.layer === layer);
  }

  getGroupedApps(clusterShortName: string | undefined): GroupedApps {
    const brandApps = apps
      .filter((app) => app.group === 'default' && isIn(app, clusterShortName))
      .sort(byOrder);
    return {
      oxel_basic: brandApps.filter(({ layer }) => layer === 'codefoxel'),
      box_basic: brandApps.filter(({ layer, orientation }) => layer === 'codefinside' && orientation === 'x'),
      box_message: brandApps.filter(({ orientation }) => orientation === 'z'),
    };
  }

  /** The apps that are switched on for a single box. */
  getExtraApps(extraApps: readonly ExtraApp[]): readonly AppRecord[] {
    return apps.filter(({ id }) => extraApps.some(({ fid }) => sameId(fid, id))).sort(byOrder);
  }

  getExtraAppUid(extraApps: readonly ExtraApp[], id: number): string | undefined {
    return extraApps.find(({ fid }) => sameId(fid, id))?.app_uid;
  }

  getExtraToken(extraApps: readonly ExtraApp[], id: number): string | undefined {
    return extraApps.find(({ fid }) => sameId(fid, id))?.token;
  }

  /** Returns the items of the "+" menu while an app, or one of its tabs, is open. A message always comes first. */
  getSpeedDailApps(id: number, tab?: AppTab): readonly Creation[] {
    const open = this.getAppById(id);
    if (!open || open.hasNoPlus) {
      return [];
    }
    const ownCreations = (tab?.creates ?? open.creates ?? []).map(creationWith);
    const createTooltip = tab?.createTooltip;
    return [
      creationWith(MESSAGES),
      ...ownCreations.map((creation) => (createTooltip ? { ...creation, createTooltip } : creation)),
    ];
  }
}

function isIn({ onlyIn, notIn }: AppRecord, cluster: string | undefined): boolean {
  return (!onlyIn || onlyIn === cluster) && (!notIn || notIn !== cluster);
}

function byOrder(one: AppRecord, other: AppRecord): number {
  return one.order - other.order;
}
