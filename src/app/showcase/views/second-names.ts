/*
 * Lists views and dialogs under further element names. Entries can share a loader, because VnShown
 * creates the host element from the entry's name, so one class appears under several tags. Inputs
 * come from functions, and some of these fetch a real record first.
 */
import { inject } from '@angular/core';

import type { ContextRow } from '../../../contract/boxes';
import { FIRST_CHOICE } from '../../core/paged-list';
import { BoxesService } from '../../stores/boxes-service';
import { PeopleSrv } from '../../stores/people-srv';
import { ShownGroup, dialog, inBox, view, wide } from '../shown';
import { box, firstIn, task } from '../what-there-is';

/**
 * Four entries use this loader and pass no inputs, so they differ only in their element name.
 */
const latest = () => import('../../dashboard/latest/vn-latest').then((m) => m.VnLatest);
const context = () => import('../../unused/vn-context').then((m) => m.VnContext);

/**
 * One page is enough, since firstIn takes only the first row.
 */
const first = { ...FIRST_CHOICE, page: 1 };

/**
 * Both inject calls, including the one in box(), run before the await, while the injection context
 * still holds. If the list is empty, firstIn throws, so the view never gets an undefined box.
 */
const firstContext = async (): Promise<{ box: ContextRow }> => ({
  box: firstIn(await inject(BoxesService).getBoxes(box(), first), 'context'),
});

/**
 * The person entry is outside inBox, so it can't count on an open box. There box() is 0 for an
 * empty objid and NaN for a missing one, and `box() || ''` turns both into an empty string.
 */
export const secondNames: ShownGroup = {
  heading: 'Known views by their other names',
  views: [
    ...inBox(
      ...wide(
        view('vn-vontrel-place-summary-tasks', latest),
        view('vn-vontrel-place-summary-ridirer-list', latest),
        view('vn-vontrel-place-summary-media-list', latest),
        view('vn-vontrel-place-summary-events-list', latest),
      ),
      view('vn-context', context, firstContext),
      view('vn-context-list', context, firstContext),
      dialog(
        'vn-task-dialog-component, a task in full',
        () => import('../../content/tasks/form/vn-task-dialog').then((m) => m.VnTaskDialog),
        async () => ({ taskId: await task() }),
      ),
    ),
    view(
      'vn-person-tile',
      () => import('../../people/person/vn-person').then((m) => m.VnPerson),
      async () => ({ person: firstIn(await inject(PeopleSrv).getPeopleList(box() || '', first), 'person') }),
    ),
    view('vn-oxel-icon', () => import('../../ui/vn-oxel-icon').then((m) => m.VnOxelIcon)),
    view(
      'vn-app-empty-notification',
      () => import('../../unused/vn-app-empty-notification').then((m) => m.VnAppEmptyNotification),
      () => ({ messageTitle: 'Contexts', message: 'There is none yet.' }),
    ),
    view(
      'timezone',
      () => import('../../content/tasks/scheduler/vn-time-zone').then((m) => m.VnTimeZone),
      () => ({ model: 'Europe/Rome' }),
    ),
    dialog('message-compose, for a new message', () =>
      import('../../messages/composer/vn-message-compose').then((m) => m.VnMessageCompose),
    ),
  ],
};
