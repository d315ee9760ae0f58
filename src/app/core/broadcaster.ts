import { Injectable } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { ContextRow, OxelRow } from '../../contract/boxes';
import type { Message, Reply } from '../../contract/messages';
import type { PlannerEvent } from '../../contract/planner';
import { EventBus } from '../session/event-bus';
import type { AppCreateRequest } from './create-data';

/** Asks the content viewer to show an item, a list, a 3D model or a whole message. */
export type ViewerRequest = ViewedItem | ViewedList | ViewedModel | { type: 'msg'; message: Message };

export interface ViewedItem {
  id: number;
  type: 'img' | 'video-file' | 'youtube' | 'vimeo' | 'note' | 'doc' | 'power-bi' | 'task';
  objid?: number;
  /** The message from which a task was opened. Other items are loaded together with their message. */
  message?: Message;
}

/** Items to view one after the other, without the messages that they were sent with. */
export interface ViewedList {
  type: 'list';
  items: readonly ContentItem[];
  /** Id of the item to begin with. */
  id: number;
}

/** A 3D model generated from a document. */
export interface ViewedModel {
  id: number;
  type: 'forge-viewer';
  objid: number;
  /** Access token with which the viewer loads the model; `forge_urn` names the model. */
  forge_token: string;
  forge_urn: string;
}

/** Requests a dialog for the box that a card shows. */
export interface BoxDialogRequest {
  dialog: 'edit' | 'move' | 'options';
  box: OxelRow | ContextRow;
}

/** Events between views that don't import each other. Don't add an event without a listener. */
interface Events {
  APP_CREATE: AppCreateRequest;
  BOX_DIALOG: BoxDialogRequest;
  /** Opens the dialog of a planner event. */
  EVENT_DIALOG: PlannerEvent;
  /**
   * Whether there are messages that the user hasn't seen. Sent by a message list after it has loaded the latest ones.
   */
  NEW_MESSAGE_NOTIFICATION: boolean;
  /** The user has opened the overview of the latest messages, so message lists should load them too. */
  NEW_MESSAGE_UPDATE: undefined;
  /** An invitation was sent or answered. */
  PUSHER_INVITATION_EVENT: undefined;
  /** Opens the profile of the author of this message or reply. */
  TOGGLE_APP_PROFILE: Message | Reply;
  TOGGLE_IMAGE_DISPLAY: ViewerRequest;
}

@Injectable({ providedIn: 'root' })
export class Broadcaster extends EventBus<Events> {}
