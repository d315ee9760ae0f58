/*
 * Ties each type of viewer request to a component whose code is imported on demand, and to the
 * inputs that component takes from the viewer's state. `Viewing` looks up the entry by
 * `request.type`, uses `family` to fetch or check the item, and runs `load` alongside the fetch.
 * The key type makes the compiler reject a request type without an entry.
 */
import type { Type } from '@angular/core';

import type { ViewerRequest } from '../../core/broadcaster';
import type { ContentFamily } from '../../stores/item-type';
import type { Viewing } from './viewing';

export interface ViewerKind {
  /** What the item is, such as a note. Absent if it has come with the request to open the viewer. */
  family?: ContentFamily | 'task';
  /** Loads the component that shows the item. */
  load: () => Promise<Type<unknown>>;
  /**
   * Absent for the slides, which inject `Viewing` and read the items there.
   */
  inputs?: (viewing: Viewing) => Record<string, unknown>;
}

const slides = () => import('./vn-preview-carousel').then((m) => m.VnPreviewCarousel);
const medium: ViewerKind = { family: 'media', load: slides };
const document: ViewerKind = { family: 'files', load: slides };

export const viewerKinds: Record<ViewerRequest['type'], ViewerKind> = {
  img: medium,
  'video-file': medium,
  youtube: medium,
  vimeo: medium,
  doc: document,
  'power-bi': document,
  list: { load: slides },
  note: {
    family: 'blogging',
    load: () => import('../notes/vn-note-preview').then((m) => m.VnNotePreview),
    inputs: (viewing) => ({
      item: viewing.current(),
      objid: viewing.message()?.objid,
      canEdit: viewing.canEdit(),
    }),
  },
  'forge-viewer': {
    load: () => import('./model/vn-model').then((m) => m.VnModel),
    inputs: (viewing) => ({ model: viewing.request() }),
  },
  task: {
    family: 'task',
    load: () => import('../tasks/form/vn-event-task-edit').then((m) => m.VnEventTaskEdit),
    inputs: (viewing) => ({ data: viewing.task(), box: viewing.box() }),
  },
  msg: {
    load: () => import('./slides/vn-no-preview').then((m) => m.VnNoPreview),
    // Without a message this compares `undefined` with 0, so `isEmpty` is false.
    inputs: (viewing) => ({ isEmpty: viewing.message()?.attachments.length === 0 }),
  },
};
