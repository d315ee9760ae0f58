import { effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import type { ContextRow } from '../../../contract/boxes';
import type { Family } from '../../../contract/families';
import type { PlannerEvent } from '../../../contract/planner';
import type { Task } from '../../../contract/tasks';
import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { sameId } from '../../core/ids';
import type { Identified } from '../../core/merged';
import type { OpenBox } from '../../core/open-box';
import { ListQuery, ListReply, PagedList } from '../../core/paged-list';
import { ContentLists, DocRow, MediaRow } from '../../stores/content-lists';
import { contextList } from '../../stores/context-list';
import type { ListedMember } from '../../stores/people-srv';
import { TaskSrv } from '../../stores/task-srv';
import { firstPeople } from '../people/first-people';

/** The one whose items a card shows; '' for all that the user has. */
export type BoxOfCard = () => OpenBox['objid'];

const FIRST = { perPage: 5, isPreview: true } as const;

/** Those who may edit the open box see everybody, the others only who can read and write there. */
export function peopleOf(box: BoxOfCard): PagedList<ListedMember> {
  const openBox = inject(BoxSyncService).value;
  const mayEdit = () => sameId(openBox()?.objid, box()) && openBox()?.edit === '1';
  return begun(
    box,
    firstPeople(box, () => box() !== '' && !mayEdit()),
  );
}

export const contextsOf = (box: BoxOfCard): PagedList<ContextRow> =>
  begun(
    box,
    contextList(() => Number(box()), { ...FIRST, order: 'datefirst' }),
  );

export function tasksOf(box: BoxOfCard): PagedList<Task> {
  const taskSrv = inject(TaskSrv);
  return latest('task', box, (objid, query) => taskSrv.listTasks(objid, query));
}

export function filesOf(box: BoxOfCard): PagedList<DocRow> {
  const contentLists = inject(ContentLists);
  return latest('files', box, (objid, query) => contentLists.listFiles(objid, query));
}

export function mediaOf(box: BoxOfCard): PagedList<MediaRow> {
  const contentLists = inject(ContentLists);
  return latest('media', box, (objid, query) => contentLists.getMedia(objid, query));
}

export function eventsOf(box: BoxOfCard): PagedList<PlannerEvent> {
  const contentLists = inject(ContentLists);
  const events = latest('planner', box, (objid, query) => contentLists.getNextEvents(objid, query));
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

/** What came last to the box and to all that lies below it. */
function latest<Row extends Identified>(
  family: Family,
  box: BoxOfCard,
  request: (objid: number, query: ListQuery) => Promise<ListReply<Row>>,
): PagedList<Row> {
  const list = new PagedList<Row>((query) => request(Number(box()), query), { ...FIRST, subLevels: true });
  inject(ContentSynchronizer).keepInStep(list, family);
  return begun(box, list);
}

/** Asks for the list, and for another one when the card is handed another box. */
function begun<Row extends Identified>(box: BoxOfCard, list: PagedList<Row>): PagedList<Row> {
  effect(() => {
    box();
    untracked(() => {
      list.clear();
      void list.restart();
    });
  });
  return list;
}
