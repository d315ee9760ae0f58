import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { SharedGroup } from '../../contract/groups';
import type { SingleContent } from '../../contract/messages';
import { Note, NoteValues, noteValues } from '../../contract/notes';
import { ContentSynchronizer, Item } from '../core/content-synchronizer';
import type { FieldLabels } from '../core/field-labels';
import { Normalize, Normalizers, mergeChanges } from '../core/merge-changes';
import { StaleCheck } from '../core/stale-check';
import { OwnFailure, RequestFailure } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import { withDefaults } from '../session/with-defaults';
import { ContentFamily, withType } from '../stores/item-type';
import { messageDefaults } from '../stores/message-service';
import { noteDefaults, noteLabels } from '../stores/note-fields';
import { plainMarkup } from '../ui/text/markup-versions';
import { isGone } from './is-gone';
import { familyOf, itemKinds, kindOf } from './items/item-kinds';

/** The texts of a picture, video or document that users can edit. Only documents have a file name. */
export type ItemValues = Pick<ContentItem, 'title'> & Partial<Pick<ContentItem, 'description' | 'filename'>>;

export const itemLabels: FieldLabels<ItemValues> = {
  title: 'NOUNS.TITLE',
  description: 'NOUNS.DESCRIPTION',
  filename: 'NOUNS.FILENAME',
};

const itemValues = ({ title, description, filename }: Partial<ContentItem>): Partial<ItemValues> => ({
  title,
  description,
  filename,
});

/** How each field of a note is compared. `undefined` stands for plain text. */
const noteNormalizers: Readonly<Record<keyof NoteValues, Normalize | undefined>> = {
  title: undefined,
  content: plainMarkup,
};

/** An item, with the id of the box that it was shared in. */
export type SharedItem = Item & { objid?: number };

/** Maps the id of each group to whether the group can see an item. */
export type Ticks = Readonly<Record<number, boolean>>;

/** Defaults for fields that the service may leave out. */
const itemDefaults = {
  ...noteDefaults,
  description: '',
  filename: '',
  preview_url: '',
  link: '',
  res_link: '',
};

/** Reads and changes single attachments of messages. */
@Injectable({ providedIn: 'root' })
export class ContentService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly staleCheck = inject(StaleCheck);
  /**
   * Items whose groups the user has changed, but without a response from the service. If such an item has disappeared,
   * the change was saved, and the user isn't in any of the new groups.
   */
  private readonly doubtful = new WeakSet<SharedItem>();

  /** Loads an item, its message and the other attachments of that message. */
  async getSingle(family: ContentFamily, contentId: number, objid?: number): Promise<SingleContent> {
    const body = { action: 'get-single-content', objid, contentId };
    const content = await withDefaults(
      this.httpHandler.post<SingleContent>(itemKinds[family].address, body),
      {
        ...messageDefaults,
        attachments: [itemDefaults],
      },
    );
    const attachments = content.attachments.map((item) =>
      item.id === contentId ? withType(family, item) : item,
    );
    return { ...content, attachments };
  }

  /** `normalizers` tell which changes of a text the client makes itself, such as adding the extension to a file name. */
  async describe(
    before: SharedItem & ItemValues,
    after: ItemValues,
    normalizers?: Normalizers<ItemValues>,
  ): Promise<void> {
    const { type, id } = before;
    const now = (await this.find(before)) ?? before;
    const values = mergeChanges<ItemValues>(before, after, now, [], normalizers);
    const { title, description: text, filename } = values;
    const body = { action: 'update', msgid: id, title, text, filename };
    await this.httpHandler.postChange(kindOf(type).address, body);
    this.contentSynchronizer.broadcast('itemChanged', { type, id, ...values });
  }

  async rewrite(before: SharedItem & NoteValues, after: NoteValues): Promise<void> {
    const { type, id } = before;
    const now = (await this.find(before)) ?? before;
    const body = { action: 'update', msgid: id, ...mergeChanges(before, after, now, [], noteNormalizers) };
    const saved = this.httpHandler.postChange<Note[]>(kindOf(type).address, body);
    const [note] = await withDefaults(saved, [noteDefaults]);
    this.contentSynchronizer.broadcast('itemChanged', { type, id, ...noteValues(note) });
  }

  async delete(item: SharedItem): Promise<void> {
    const { type, id } = item;
    const { address, deletion } = kindOf(type);
    const values = type === 'blogging' ? noteValues<Partial<ContentItem>> : itemValues;
    await this.staleCheck.delete<SharedItem & Partial<ContentItem>, Partial<ItemValues & NoteValues>>(
      {
        item,
        values,
        normalizers: noteNormalizers,
        find: () => this.find(item),
        labels: { ...noteLabels, ...itemLabels },
        show: (latest) => this.contentSynchronizer.broadcast('itemChanged', { type, id, ...values(latest) }),
      },
      {
        remove: () => this.httpHandler.post(address, { action: deletion, msgid: id }),
        isGone: () => this.isGone(item),
        drop: () => this.contentSynchronizer.broadcast('itemDeleted', { type, id }),
      },
    );
  }

  /** Returns all groups of the item's box. `targetin` marks those that can see the item. */
  getGroups(item: SharedItem): Promise<SharedGroup[]> {
    const { type, id } = item;
    const body = { action: 'get-rel-groups', tgcontent: id };
    return this.staleCheck.open(
      () => withDefaults(this.httpHandler.post(kindOf(type).address, body), [{ name: '', targetin: 0 }]),
      () => this.isGone(item),
    );
  }

  async share(item: SharedItem, before: Ticks, after: Ticks): Promise<void> {
    const { type, id } = item;
    const groups = await this.getGroups(item).catch((failure: RequestFailure) => {
      if (this.doubtful.has(item) && failure.isGone) {
        return undefined;
      }
      throw failure;
    });
    if (!groups) {
      this.contentSynchronizer.broadcast('itemDeleted', { type, id });
      return;
    }
    const now = ticksOf(groups);
    const ticks = { ...now, ...mergeChanges(before, after, now) };
    // Leaves out groups that others have deleted meanwhile.
    const newgroups = groups.map((group) => group.id).filter((group) => ticks[group]);
    if (newgroups.length === 0) {
      throw new OwnFailure('MISC.CHOOSE_GROUP');
    }
    const body = { action: 'modify-rel-groups', tgcontent: id, newgroups };
    this.doubtful.add(item);
    const failure = await this.httpHandler.postChange(kindOf(type).address, body).then(
      () => undefined,
      (thrown: unknown) => thrown,
    );
    // If the item has disappeared, the change was saved, but the user isn't in any of the new groups.
    const isGone = await this.isGone(item).catch(() => undefined);
    if (isGone !== undefined) {
      this.doubtful.delete(item);
    }
    if (isGone) {
      this.contentSynchronizer.broadcast('itemDeleted', { type, id });
    } else if (failure) {
      throw failure;
    } else {
      this.contentSynchronizer.broadcast('itemShared', { type, id });
    }
  }

  /** Returns whether another user has deleted the item. If so, removes it from all lists. */
  async dropIfGone(item: SharedItem): Promise<boolean> {
    const isMissing = await this.isGone(item);
    if (isMissing) {
      this.contentSynchronizer.broadcast('itemDeleted', { type: item.type, id: item.id });
    }
    return isMissing;
  }

  /** Returns whether another user has deleted the item, or no longer shares it with this one. */
  isGone(item: SharedItem): Promise<boolean> {
    const { objid, type } = item;
    const list = { action: 'get', objid, page_number: 1, per_page: 1 };
    return isGone(
      () => this.httpHandler.post(kindOf(type).address, list),
      () => this.find(item),
    );
  }

  /** Reads the current state of an item, since the service doesn't announce changes by other users. */
  async find({ type, id, objid }: SharedItem): Promise<ContentItem | undefined> {
    const { attachments } = await this.getSingle(familyOf(type), id, objid);
    return attachments.find((item) => item.id === id);
  }
}

export const ticksOf = (groups: readonly SharedGroup[]): Ticks =>
  Object.fromEntries(groups.map(({ id, targetin }) => [id, Boolean(targetin)]));
