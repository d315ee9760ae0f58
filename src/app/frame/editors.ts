import type { InputSignal, OutputEmitterRef, Type } from '@angular/core';

import type { EditorKey } from '../core/app-record';
import type { CreateData } from '../core/create-data';

type Editor = Type<{ data: InputSignal<CreateData | undefined>; closed: OutputEmitterRef<unknown> }>;

/** The dialog that creates what an app holds, its code loaded on first use. Without one it cannot be created yet. */
export const editors: Record<EditorKey, (() => Promise<Editor>) | undefined> = {
  course: undefined,
  group: () => import('../people/groups/vn-group-editor').then((m) => m.VnGroupEditor),
  invitation: () => import('../people/invitations/vn-invite-people').then((m) => m.VnInvitePeople),
  message: () => import('../messages/composer/vn-message-compose').then((m) => m.VnMessageCompose),
  place: () => import('../navigation/editor/vn-box-editor').then((m) => m.VnBoxEditor),
  product: undefined,
  'product-item': undefined,
  'task-template': () => import('../content/tasks/scheduler/vn-task-template').then((m) => m.VnTaskTemplate),
};
