import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, map, merge } from 'rxjs';

import type { ContentItem } from '../../contract/attachments';
import { Family, families } from '../../contract/families';
import type { PlannerEvent } from '../../contract/planner';
import type { Task, TaskDetail } from '../../contract/tasks';
import { EventBus } from '../session/event-bus';
import { updated } from '../session/with-defaults';
import type { Identified } from './merged';
import { MessageSyncService } from './message-sync-service';
import type { PagedList } from './paged-list';

/** An item that was sent with a message, such as a picture or a task. Ids are unique within a `type` only. */
export type Item = Pick<ContentItem, 'type' | 'id'>;

/** The changed fields of an item. Events and tasks have some fields that other content lacks. */
export type ItemChange = Item & Partial<ContentItem & Pick<PlannerEvent, 'descr'> & Task & TaskDetail>;

interface Events {
  /** The user has just sent items, such as notes or tasks. `message` is the id of the message that contains them. */
  itemsAdded: { family: Family; message?: string };
  /** Other users may have changed the content of one app, such as Notes. Its lists have to reload. */
  itemsOutdated: Family;
  itemChanged: ItemChange;
  itemDeleted: Item;
  /** The user has changed which groups can see the item. */
  itemShared: Item;
}

/** Tells lists, messages and the viewer which shared content has changed. */
@Injectable({ providedIn: 'root' })
export class ContentSynchronizer extends EventBus<Events> {
  private readonly messageSyncService = inject(MessageSyncService);

  /**
   * Keeps `list` up to date until the calling component is destroyed. `family` is what it contains, such as notes or
   * tasks.
   */
  keepInStep<Row extends Identified>(list: PagedList<Row>, family: Family): void {
    const isListed = ({ type }: Item) => families[type] === family;
    this.on('itemsAdded')
      .pipe(
        filter((added) => added.family === family),
        takeUntilDestroyed(),
      )
      .subscribe(() => void list.showNewest());
    this.on('itemChanged')
      .pipe(filter(isListed), takeUntilDestroyed())
      .subscribe((change) => {
        list.change(change as ItemChange & Partial<Row>);
        // Repeat a running request: it may still return the item as it was before the change.
        if (list.loading.underWay()) {
          void list.loading.retry();
        }
      });
    this.on('itemDeleted')
      .pipe(filter(isListed), takeUntilDestroyed())
      .subscribe(({ id }) => {
        list.remove(id);
        void list.refresh();
      });
    merge(
      this.on('itemsOutdated'),
      this.messageSyncService.on('messageDeleted').pipe(map(({ extratype }) => extratype)),
    )
      .pipe(
        filter((changed) => changed === family),
        takeUntilDestroyed(),
      )
      .subscribe(() => void list.refresh());
    this.messageSyncService.breaks
      .pipe(
        filter(({ isRetry }) => !isRetry),
        takeUntilDestroyed(),
      )
      .subscribe(() => void list.refresh(true));
  }
}

const isSame = (row: Pick<Item, 'type'> & { id?: number }, item: Item): boolean =>
  row.type === item.type && row.id === item.id;

/** Applies `change` to the matching row. Without a match the same array is returned. */
export function withChange<Row extends Pick<Item, 'type'> & { id?: number }>(
  rows: Row[],
  change: ItemChange,
): Row[] {
  return rows.some((row) => isSame(row, change))
    ? rows.map((row) => (isSame(row, change) ? updated(row, change) : row))
    : rows;
}

/** Removes the matching row. Without a match the same array is returned. */
export function without<Row extends Pick<Item, 'type'> & { id?: number }>(rows: Row[], item: Item): Row[] {
  const remaining = rows.filter((row) => !isSame(row, item));
  return remaining.length < rows.length ? remaining : rows;
}
