import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import type { PlannerEvent } from '../../../contract/planner';
import type { Task } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import type { OpenBox } from '../../core/open-box';
import type { PagedList } from '../../core/paged-list';
import { boxList } from '../../stores/box-list';
import { ContentLists, DocRow, MediaRow } from '../../stores/content-lists';
import { TaskSrv } from '../../stores/task-srv';

/**
 * Id of the box that a card belongs to. '' stands for everything that the user has, `undefined` for a card that needs a
 * box while none is open.
 */
export type BoxOfCard = () => OpenBox['objid'] | undefined;

export const FIRST_ITEMS = { perPage: 5, isPreview: true } as const;

export function tasksOf(box: BoxOfCard): PagedList<Task> {
  const taskSrv = inject(TaskSrv);
  return boxList('task', (objid, query) => taskSrv.listTasks(objid, query), FIRST_ITEMS, box);
}

export function filesOf(box: BoxOfCard): PagedList<DocRow> {
  const contentLists = inject(ContentLists);
  return boxList('files', (objid, query) => contentLists.listFiles(objid, query), FIRST_ITEMS, box);
}

export function mediaOf(box: BoxOfCard): PagedList<MediaRow> {
  const contentLists = inject(ContentLists);
  return boxList('media', (objid, query) => contentLists.getMedia(objid, query), FIRST_ITEMS, box);
}

export function eventsOf(box: BoxOfCard): PagedList<PlannerEvent> {
  const contentLists = inject(ContentLists);
  const events = boxList(
    'planner',
    (objid, query) => contentLists.getNextEvents(objid, query),
    FIRST_ITEMS,
    box,
  );
  inject(ContentSynchronizer)
    .on('itemChanged')
    .pipe(
      filter(({ type }) => type === 'planner'),
      takeUntilDestroyed(),
    )
    // Reload after a change, since an event with a new date moves to another position in the list or leaves it.
    .subscribe(() => void events.refresh());
  return events;
}
