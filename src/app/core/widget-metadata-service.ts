import { Injectable } from '@angular/core';
import { mdiPencil } from '@mdi/js';

import type { BoxBase } from '../../contract/boxes';
import type { AppRecord } from './app-record';
import { MESSAGES, apps, items } from './apps';
import { sameId } from './ids';

export type ExtraApp = BoxBase['extra_apps'][number];

/** The apps that belong to every place of their kind, each list in its order. */
export interface GroupedApps {
  /** Above all boxes. */
  oxel_basic: readonly AppRecord[];
  /** Always at hand in a box. */
  box_basic: readonly AppRecord[];
  /** The contents of a box. */
  box_message: readonly AppRecord[];
}

const COURSES = 9;
const PRODUCTS = 15;

/** What the "+" creates beside a message, where that is not just what the open app holds. */
const creatable: Record<number, readonly number[]> = {
  10: [10],
  12: [10],
  14: [1],
  15: [16, 15],
  23: [23, 24],
};
const LAST_OF_CONTENT = 9;
/** The apps behind it offer nothing to create, not even a message. */
const LAST_WITH_MESSAGES = 42;

/** Knows every app: which there are, which a box shows, and what can be created in them. */
@Injectable({ providedIn: 'root' })
export class WidgetMetadataService {
  getAppById(id: number): AppRecord | undefined {
    return [...apps, items].find((app) => app.id === id);
  }

  getAppByURI(uri: string, layer: AppRecord['layer']): AppRecord | undefined {
    return apps.find((app) => app.uri === uri && app.layer === layer);
  }

  /** One brand sells food, the others courses. */
  getGroupedApps(clusterShortName: string | undefined): GroupedApps {
    const notSold = clusterShortName === 'frandoli' ? COURSES : PRODUCTS;
    const own = apps.filter(({ group, id }) => group === 'default' && id !== notSold).sort(byOrder);
    return {
      oxel_basic: own.filter(({ layer }) => layer === 'codefoxel'),
      box_basic: own.filter(({ layer, orientation }) => layer === 'codefinside' && orientation === 'x'),
      box_message: own.filter(({ orientation }) => orientation === 'z'),
    };
  }

  /** The apps that are switched on for a single box. */
  getExtraApps(extraApps: readonly ExtraApp[]): readonly AppRecord[] {
    return apps.filter(({ id }) => extraApps.some(({ fid }) => fid === String(id))).sort(byOrder);
  }

  getExtraAppUid(extraApps: readonly ExtraApp[], id: number): string | undefined {
    return extraApps.find(({ fid }) => sameId(fid, id))?.app_uid;
  }

  getExtraToken(extraApps: readonly ExtraApp[], id: number): string | undefined {
    return extraApps.find(({ fid }) => sameId(fid, id))?.token;
  }

  /** What the "+" offers while an app is open: a message first. */
  getSpeedDailApps(id: number): readonly AppRecord[] {
    if (id === MESSAGES || id > LAST_WITH_MESSAGES) {
      return [];
    }
    const own = creatable[id] ?? (id <= LAST_OF_CONTENT ? [id] : []);
    const offered = own.flatMap((ownId) => this.getAppById(ownId) ?? []);
    return [{ ...apps[MESSAGES], icon: mdiPencil }, ...offered];
  }
}

function byOrder(one: AppRecord, other: AppRecord): number {
  return one.order - other.order;
}
