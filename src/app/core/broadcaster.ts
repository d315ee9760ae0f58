import { Injectable } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { ContextRow, OxelRow } from '../../contract/boxes';
import type { Message, Reply } from '../../contract/messages';
import type { PlannerEvent } from '../../contract/planner';
import { EventBus } from '../session/event-bus';
import type { AppCreateRequest } from './create-data';

/** Asks the content viewer to show one item, or a message as a whole. */
export type ViewerRequest = ViewedItem | ViewedList | ViewedModel | { type: 'msg'; message: Message };

export interface ViewedItem {
  id: number | string;
  type: 'img' | 'video-file' | 'youtube' | 'vimeo' | 'note' | 'doc' | 'power-bi' | 'task';
  objid?: number;
}

/** What stands in a list, one after the other and without the messages that brought it. */
export interface ViewedList {
  type: 'list';
  items: readonly ContentItem[];
  /** Of the one to begin with. */
  id: number;
}

/** The 3D model that was made of a document. */
export interface ViewedModel {
  id: number | string;
  type: 'forge-viewer';
  objid: number;
  /** What its viewer opens it with. */
  forge_token: string;
  forge_urn: string;
}

/** Asks for a dialog about the box on a card. */
export interface BoxDialogRequest {
  dialog: 'edit' | 'move' | 'options';
  box: OxelRow | ContextRow;
  /** The card may leave the page with the focus in it. */
  card: Element;
}

/** Requests and notices between views that do not know each other. Each screen adds the keys that it hears. */
interface Events {
  APP_CREATE: AppCreateRequest;
  BOX_DIALOG: BoxDialogRequest;
  /** Asks for the dialog of something that takes place. */
  EVENT_DIALOG: PlannerEvent;
  /** Whether messages have come that the user has not looked at: told by the list that was brought up to date. */
  NEW_MESSAGE_NOTIFICATION: boolean;
  /** The user wants to see what is new. */
  NEW_MESSAGE_UPDATE: undefined;
  /** Somebody was invited, or has answered. */
  PUSHER_INVITATION_EVENT: undefined;
  /** Asks for its author's profile beside the messages. */
  TOGGLE_APP_PROFILE: Message | Reply;
  TOGGLE_IMAGE_DISPLAY: ViewerRequest;
}

@Injectable({ providedIn: 'root' })
export class Broadcaster extends EventBus<Events> {}
