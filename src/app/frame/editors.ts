import type { InputSignal, OutputEmitterRef, Type } from '@angular/core';

import type { EditorKey } from '../core/app-record';

/** What a dialog that creates something is told when it opens. */
export interface CreateData {
  /** The box that a new one goes into; '' makes an Oxel of it. The open box, unless it is told otherwise. */
  parent?: number | '';
  /** What the message is to carry. */
  tab?: 'image' | 'blogging' | 'tasks' | 'internal' | 'planner';
  files?: readonly File[];
  /** Ids of the groups of the open box that it is to reach, until the user chooses others. */
  groups?: readonly number[];
  /** Asked for without a choice: the dialog leaves out its first step. */
  isForced?: boolean;
}

type Editor = Type<{ data: InputSignal<CreateData>; closed: OutputEmitterRef<unknown> }>;

/** The dialog behind each key, its code loaded on first use. What is not named here is not in this client yet. */
export const editors: Partial<Record<EditorKey, () => Promise<Editor>>> = {
  message: () => import('../messages/composer/vn-message-compose').then((m) => m.VnMessageCompose),
  place: () => import('../navigation/editor/vn-box-editor').then((m) => m.VnBoxEditor),
};
