import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import type { ContextRow } from '../../../contract/boxes';
import type { PlannerEvent } from '../../../contract/planner';
import type { Task } from '../../../contract/tasks';
import { askForBox } from '../../core/ask-for-box';
import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { sameId } from '../../core/ids';
import type { OpenBox } from '../../core/open-box';
import type { PagedList } from '../../core/paged-list';
import { boxList } from '../../stores/box-list';
import { ContentLists, DocRow, MediaRow } from '../../stores/content-lists';
import { contextList } from '../../stores/context-list';
import type { ListedMember } from '../../stores/people-srv';
import { TaskSrv } from '../../stores/task-srv';
import { firstPeople } from '../people/first-people';

/**
 * Id of the box that a card belongs to. '' stands for everything that the user has, `undefined` for a card that needs a
 * box while none is open.
 */
export type BoxOfCard = () => OpenBox['objid'] | undefined;

const FIRST = { perPage: 5, isPreview: true } as const;

/**
 * Returns the first people in a box, or in all Oxels of the user. For a box, people whose groups are all disabled are
 * left out, unless the box is open and the user may edit it.
 */
export function peopleOf(box: BoxOfCard): PagedList<ListedMember> {
  const openBox = inject(BoxSyncService).value;
  const mayEdit = () => sameId(openBox()?.objid, box()) && openBox()?.edit === '1';
  const people = firstPeople(
    () => box() ?? '',
    () => box() !== '' && !mayEdit(),
  );
  return askForBox(people, box);
}

export const contextsOf = (box: BoxOfCard): PagedList<ContextRow> =>
  askForBox(
    contextList(() => Number(box()), { ...FIRST, order: 'datefirst' }),
    box,
  );

export function tasksOf(box: BoxOfCard): PagedList<Task> {
  const taskSrv = inject(TaskSrv);
  return boxList('task', (objid, query) => taskSrv.listTasks(objid, query), FIRST, box);
}

export function filesOf(box: BoxOfCard): PagedList<DocRow> {
  const contentLists = inject(ContentLists);
  return boxList('files', (objid, query) => contentLists.listFiles(objid, query), FIRST, box);
}

export function mediaOf(box: BoxOfCard): PagedList<MediaRow> {
  const contentLists = inject(ContentLists);
  return boxList('media', (objid, query) => contentLists.getMedia(objid, query), FIRST, box);
}

export function eventsOf(box: BoxOfCard): PagedList<PlannerEvent> {
  const contentLists = inject(ContentLists);
  const events = boxList('planner', (objid, query) => contentLists.getNextEvents(objid, query), FIRST, box);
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
