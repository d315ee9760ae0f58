/*
 * Describes views of shared content, with inputs taken from real items in the open box. The code
 * of a view is imported only when it is loaded. The functions for inputs request recent items
 * through latest or ownTask and pick one that suits the view. If there is none, they throw an
 * object in the form of a failed request, which makes prepare reject.
 */
import { inject } from '@angular/core';

import type { Task } from '../../../contract/tasks';
import { BoxSyncService } from '../../core/box-sync-service';
import { FIRST_CHOICE, ListQuery, ListReply } from '../../core/paged-list';
import { Auth } from '../../session/auth';
import type { RequestFailure } from '../../session/failure-styles';
import { AttachmentsService } from '../../stores/attachments-service';
import { ContentLists } from '../../stores/content-lists';
import { TaskSrv } from '../../stores/task-srv';
import { viewedMedia } from '../../unused/lists/media-in-full';
import { ShownGroup, dialog, inBox, view, wide } from '../shown';
import { rowsOf } from '../what-there-is';

/**
 * inBox marks each of these views, because latest relies on an open box without checking for one.
 */
export const content: ShownGroup = {
  heading: 'What people share',
  views: inBox(
    dialog(
      'vn-image-display, a lightbox',
      () => import('../../content/viewer/vn-image-display').then((m) => m.VnImageDisplay),
      async () => {
        // Services are injected before the first await, as the injection context ends there.
        const lists = inject(ContentLists);
        const media = await latest((objid, query) => lists.getMedia(objid, query), 12);
        // Prefers the third item, so that the lightbox can have neighbours on both sides: of 12
        // items, two come before it and nine after. With one or two items, the first is used. It
        // exists, since latest never returns an empty list.
        return { request: viewedMedia(media, (media[2] ?? media[0]).id) };
      },
    ),
    dialog(
      'vn-blog-dialog, a note in full',
      () => import('../../unused/vn-blog-dialog').then((m) => m.VnBlogDialog),
      async () => {
        const lists = inject(ContentLists);
        const [attachment] = await latest((objid, query) => lists.getPosticks(objid, query), 1);
        return { attachment };
      },
    ),
    ...wide(
      view('vn-task-panel', () => import('../../unused/tasks/vn-task-panel').then((m) => m.VnTaskPanel)),
    ),
    dialog(
      'vn-task-edit, all of a task to be changed',
      () => import('../../unused/tasks/vn-task-edit').then((m) => m.VnTaskEdit),
      async () => ({ task: await ownTask() }),
    ),
    dialog(
      'vn-task-dialog at the answers of one student',
      () => import('../../content/tasks/form/vn-task-dialog').then((m) => m.VnTaskDialog),
      async () => {
        const answers = inject(AttachmentsService);
        // Only a task with answers will do, as the dialog opens at the student of the first one.
        // ownTask injects services too, so it must be called before anything is awaited.
        const { id, objid } = await ownTask(({ answer_total }) => answer_total > 0);
        const { items } = await answers.getTaskAnswers(id, objid);
        return { taskId: id, student: items[0] };
      },
    ),
  ),
};

/**
 * Lets latest supply the box and the paging, while the caller chooses the service method.
 */
type Request<Row> = (objid: number, query: ListQuery) => Promise<ListReply<Row>>;

/** Returns the latest items of the open box and the contexts below it. */
async function latest<Row>(request: Request<Row>, perPage: number): Promise<readonly Row[]> {
  const objid = Number(inject(BoxSyncService).value()!.objid);
  const rows = rowsOf(await request(objid, { ...FIRST_CHOICE, subLevels: true, page: 1, perPage }));
  if (rows.length === 0) {
    // Thrown rather than returning an empty list, so callers can use the first row unchecked.
    throw { error: 'This box has none.' } satisfies RequestFailure;
  }
  return rows;
}

/** Returns the latest task that the user has created and for which `fits` returns true. */
async function ownTask(fits: (task: Task) => boolean = () => true): Promise<Task> {
  const { id } = inject(Auth).user()!;
  const taskSrv = inject(TaskSrv);
  // The author is compared here and not by the request, so a large page is needed. A task beyond
  // the first 200 isn't found.
  const tasks = await latest((objid, query) => taskSrv.listTasks(objid, query), 200);
  const task = tasks.find((candidate) => candidate.author === id && fits(candidate));
  if (!task) {
    throw { error: 'You have set no such task here.' } satisfies RequestFailure;
  }
  return task;
}
