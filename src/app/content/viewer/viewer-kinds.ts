import type { Type } from '@angular/core';

import type { Family } from '../../../contract/families';
import type { ViewerRequest } from '../../core/broadcaster';
import type { ContentAddress } from '../items/item-kinds';
import type { Viewing } from './viewing';

export interface ViewerKind {
  /**
   * Endpoint from which `ContentService` loads the item. Absent if the item is loaded elsewhere, or has come with the
   * request to open the viewer.
   */
  address?: ContentAddress;
  /**
   * Which lists can contain the item, such as those of notes. They reload if the item turns out to have been deleted.
   */
  family?: Family;
  /** Loads the component that shows the item. */
  load: () => Promise<Type<unknown>>;
  inputs?: (viewing: Viewing) => Record<string, unknown>;
}

const slides = () => import('./vn-preview-carousel').then((m) => m.VnPreviewCarousel);
const medium: ViewerKind = { address: 'media/update', family: 'media', load: slides };
const document: ViewerKind = { address: 'doc/updateDoc', family: 'files', load: slides };

export const viewerKinds: Record<ViewerRequest['type'], ViewerKind> = {
  img: medium,
  'video-file': medium,
  youtube: medium,
  vimeo: medium,
  doc: document,
  'power-bi': document,
  list: { load: slides },
  note: {
    address: 'blog/updateBlog',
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
    inputs: (viewing) => ({ isEmpty: viewing.message()?.attachments.length === 0 }),
  },
};
