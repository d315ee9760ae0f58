import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, map, merge } from 'rxjs';

import type { ContentItem } from '../../contract/attachments';
import { Family, families } from '../../contract/families';
import type { PlannerEvent } from '../../contract/planner';
import type { TaskDetail } from '../../contract/tasks';
import { EventBus } from '../session/event-bus';
import { sameId } from './ids';
import type { Identified } from './merged';
import { MessageSyncService } from './message-sync-service';
import type { PagedList } from './paged-list';

/** One thing that came with a message. Those of different types may have the same id. */
export type Item = Pick<ContentItem, 'type' | 'id'>;

/** What somebody has changed of it. Dates and tasks have words of their own. */
export type ItemChange = Item &
  Partial<
    ContentItem &
      Pick<PlannerEvent, 'descr' | 'start' | 'end'> &
      Pick<
        TaskDetail,
        | 'text'
        | 'deadline'
        | 'done'
        | 'undone'
        | 'doneby_name'
        | 'task_homework_status'
        | 'answer_total'
        | 'assigned_to'
        | 'assigned_to_detail'
        | 'assigned_to_name'
        | 'responsible'
        | 'responsible_detail'
        | 'responsible_name'
      >
  >;

interface Events {
  /** The user has just sent some, with the message of that id. */
  itemsAdded: { family: Family; message?: string };
  /** Others have sent or deleted some: what is listed may be old. */
  itemsOutdated: Family;
  itemChanged: ItemChange;
  itemDeleted: Item;
  /** Other groups see it from now on. */
  itemShared: Item;
}

/** Tells every view of what people share, in lists, in messages or in full, what has become of it. */
@Injectable({ providedIn: 'root' })
export class ContentSynchronizer extends EventBus<Events> {
  private readonly messageSyncService = inject(MessageSyncService);

  /** For a view with a list of one family: as long as it lives, the list is as the user has left it. */
  keepInStep<Row extends Identified>(list: PagedList<Row>, family: Family): void {
    const isListed = ({ type }: Item) => families[type] === family;
    this.on('itemsAdded')
      .pipe(
        filter((added) => added.family === family),
        takeUntilDestroyed(),
      )
      .subscribe(() => void list.restart());
    this.on('itemChanged')
      .pipe(filter(isListed), takeUntilDestroyed())
      .subscribe((change) => {
        list.change(change as ItemChange & Partial<Row>);
        // What is on its way may still tell of it as it was.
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
  }
}

const isSame = (row: Pick<Item, 'type'> & { id?: number }, item: Item): boolean =>
  row.type === item.type && sameId(row.id, item.id);

/** The same list when that thing is not among them. */
export function withChange<Row extends Pick<Item, 'type'> & { id?: number }>(
  rows: Row[],
  change: ItemChange,
): Row[] {
  return rows.some((row) => isSame(row, change))
    ? rows.map((row) => (isSame(row, change) ? { ...row, ...change } : row))
    : rows;
}

/** The same list when that thing is not among them. */
export function without<Row extends Pick<Item, 'type'> & { id?: number }>(rows: Row[], item: Item): Row[] {
  const left = rows.filter((row) => !isSame(row, item));
  return left.length < rows.length ? left : rows;
}
