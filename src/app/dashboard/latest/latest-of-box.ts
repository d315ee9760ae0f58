/*
 * Builds the short lists of a box's newest content and next events. Each function injects the
 * store it needs and gives `boxList` a way to fetch a page, so it must be called in an injection
 * context, such as a field initializer. The list of events also listens for changes of planner
 * items as long as its creator lives.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import type { PlannerEvent } from '../../../contract/planner';
import type { Task } from '../../../contract/tasks';
import type { ShownBox } from '../../core/ask-for-box';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import type { PagedList } from '../../core/paged-list';
import { boxList } from '../../stores/box-list';
import { ContentLists, DocRow, MediaRow } from '../../stores/content-lists';
import { TaskSrv } from '../../stores/task-srv';

/**
 * Shared by all four lists, so a change here alters the length of each of them.
 */
export const FIRST = { perPage: 5, isPreview: true } as const;

export function latestTasks(box?: ShownBox): PagedList<Task> {
  const taskSrv = inject(TaskSrv);
  return boxList('task', (objid, query) => taskSrv.listTasks(objid, query), FIRST, box);
}

export function latestFiles(box?: ShownBox): PagedList<DocRow> {
  const contentLists = inject(ContentLists);
  return boxList('files', (objid, query) => contentLists.listFiles(objid, query), FIRST, box);
}

export function latestMedia(box?: ShownBox): PagedList<MediaRow> {
  const contentLists = inject(ContentLists);
  return boxList('media', (objid, query) => contentLists.getMedia(objid, query), FIRST, box);
}

export function nextEvents(box?: ShownBox): PagedList<PlannerEvent> {
  const contentLists = inject(ContentLists);
  const events = boxList('planner', (objid, query) => contentLists.getNextEvents(objid, query), FIRST, box);
  // Without an argument, `takeUntilDestroyed` ends the subscription with the injector in which the
  // function was called.
  inject(ContentSynchronizer)
    .on('itemChanged')
    .pipe(
      filter(({ type }) => type === 'planner'),
      takeUntilDestroyed(),
    )
    // On another day it has another place among the next ones, or none.
    .subscribe(() => void events.refresh());
  return events;
}
