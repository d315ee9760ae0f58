import type { InputSignal, OutputEmitterRef, Type } from '@angular/core';

import {
  CONTEXTS,
  COURSES,
  DOCUMENTS,
  DOCUMENT_ATTRIBUTE,
  DOCUMENT_ROLE,
  DOCUMENT_TYPE,
  GALLERY,
  GROUPS,
  ITEM,
  MESSAGES,
  MY_OXELS,
  NOTES,
  PEOPLE,
  PLANNER,
  PRODUCTS,
  RIDIRER,
  TASKS,
  TASK_SCHEDULER,
} from '../core/apps';
import type { CreateData } from '../core/create-data';
import type { CreationId } from '../core/creations';

export type Editor = Type<{ data: InputSignal<CreateData | undefined>; closed: OutputEmitterRef<unknown> }>;

const message = () => import('../messages/composer/vn-message-compose').then((m) => m.VnMessageCompose);
/**
 * Loads the message composer and, at the same time, the form of the attachment with which it opens, such as a new task.
 */
const messageWith = (attachment: () => Promise<unknown>) => async () => {
  // Ignore a failure here: the composer imports the form again, and displays the failure.
  const [editor] = await Promise.all([message(), attachment().catch(() => undefined)]);
  return editor;
};
const files = () => import('../messages/composer/uploads/attached-files');
const box = () => import('../navigation/editor/vn-box-editor').then((m) => m.VnBoxEditor);

/** Dialogs that create an item, by the `appId` of an `APP_CREATE` event. Each is loaded on first use. */
export const editors: Readonly<Record<CreationId, () => Promise<Editor>>> = {
  [MESSAGES]: message,
  [CONTEXTS]: box,
  [GROUPS]: () => import('../people/groups/vn-group-editor').then((m) => m.VnGroupEditor),
  [PEOPLE]: () => import('../people/invitations/vn-invite-people').then((m) => m.VnInvitePeople),
  [DOCUMENTS]: () =>
    import('../training/documents/editor/vn-certificate-dialog').then((m) => m.VnCertificateDialog),
  [DOCUMENT_TYPE]: () =>
    import('../training/documents/types/vn-kmx-course-dialog').then((m) => m.VnKmxCourseDialog),
  [DOCUMENT_ROLE]: () =>
    import('../training/documents/roles/vn-kmx-mansione-dialog').then((m) => m.VnKmxMansioneDialog),
  [DOCUMENT_ATTRIBUTE]: () =>
    import('../training/documents/roles/vn-kmx-designation-dialog').then((m) => m.VnKmxDesignationDialog),
  [GALLERY]: messageWith(files),
  [NOTES]: messageWith(() => import('../messages/composer/note/note')),
  [TASKS]: messageWith(() => import('../messages/composer/plan/planned-task')),
  [RIDIRER]: messageWith(files),
  [PLANNER]: messageWith(() => import('../messages/composer/plan/planned-event')),
  [COURSES]: () => import('../shop/courses/editor/vn-edit-course').then((m) => m.VnEditCourse),
  [MY_OXELS]: box,
  [PRODUCTS]: () => import('../shop/products/editor/vn-edit-product').then((m) => m.VnEditProduct),
  [ITEM]: () => import('../shop/products/items/editor/vn-edit-product-item').then((m) => m.VnEditProductItem),
  [TASK_SCHEDULER]: () => import('../content/tasks/scheduler/vn-task-template').then((m) => m.VnTaskTemplate),
};
