import { Injectable } from '@angular/core';

import type { Attachment, Message } from '../../contract/records';
import { EventBus } from './event-bus';

/** Asks the content viewer to show one item, or a message as a whole. */
export type ViewerRequest = ViewedItem | { type: 'msg'; message: Message };

interface ViewedItem {
  id: number | string;
  type: string;
  objid?: number;
  /** The item as the message brought it. */
  attach?: Attachment;
  /** Of documents only: the extension, and "img" for a picture or "doc". */
  file?: string;
  subtype?: 'img' | 'doc';
}

/** Requests and notices between views that do not know each other. Each screen adds the keys that it hears. */
interface Events {
  BREADCRUMB_TITLE_CHANGE: { appLabel: string; contextName: string };
  CLOSE_APP_INVITE: void;
  CLOSE_APP_MENU: void;
  CLOSE_SEARCH_OVERLAY: false;
  COLLAPSED_MENU: void;
  DISPLAY_TOGGLE: boolean;
  NEW_MESSAGE_NOTIFICATION: boolean;
  REAL_PLACE_ID: number;
  TOGGLE_APPS_VIEW: void;
  TOGGLE_IMAGE_DISPLAY: ViewerRequest;
  TOGGLE_NAVIGATION: void;
}

@Injectable({ providedIn: 'root' })
export class Broadcaster extends EventBus<Events> {}
