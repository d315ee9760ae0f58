/*
 * Describes how a user writes, edits and deletes messages and replies in one box. New messages go
 * through a dialog, whereas replies and edits use the text area inside `vn-message`. Deeds on
 * existing texts store them first with `writeMessage` or `writeReply`, and later find them by
 * their content. Their results are read back with `messages` or, for replies, by collecting the
 * replies of several messages.
 */
import type { Page } from '@playwright/test';

import type { Message } from '../../src/contract/messages';
import type { Caller } from '../callers';
import { dialog } from '../fixtures';
import type { Deed } from './deed';
import { faults } from './faults';
import { BOX, chooseFromMenu, okButton, saveButton, clickInDialog } from './steps';

const text = (page: Page) => dialog(page).getByLabel('Scrivi un messaggio in questo Contesto');
export const messageField = (page: Page) => page.locator('vn-message textarea');

export const messages = (anna: Caller) => anna.ask('GET', `context/${BOX}/messages`);
const replies = async (anna: Caller) => {
  // Looks at as many messages from the front of the list as there are faults, currently eight,
  // since `writeReply` makes a new message for its reply. Replies to messages further back are not
  // found.
  const ids: string[] = (await messages(anna)).slice(0, faults.length).map(({ id }: { id: string }) => id);
  // The requests run in parallel, and `flat` joins one array per message into a single list of
  // replies.
  return (await Promise.all(ids.map((msgid) => anna.update('get-replies', { msgid })))).flat();
};

const writeMessage = (anna: Caller, content: string) => anna.write(BOX, content);

async function writeReply(anna: Caller, content: string): Promise<void> {
  await writeMessage(anna, 'Chi porta il furgone?');
  // Takes the first message of the list to be the one just written, so this relies on the newest
  // coming first and on nobody else writing in between.
  await anna.update('reply-msg', { msgid: (await messages(anna))[0].id, content });
}

/**
 * Several actions share this path, so a request is told apart by its `action`.
 */
const updating = (action: string) => ({ path: 'message/messageUpdate', action });
const ofMessages = { address: `context/${BOX}`, list: messages };
const ofReplies = { address: `context/${BOX}`, list: replies };

const newMessage = {
  ...ofMessages,
  open: (page: Page) => page.getByRole('button', { name: 'Scrivi un messaggio' }).click(),
  field: text,
  // Chooses the recipients, which the dialog asks for besides the text.
  complete: (page: Page) => clickInDialog(page, 'Ai gruppi', 'Membri', 'Fatto'),
  send: (page: Page) => dialog(page).getByRole('button', { name: 'INVIA' }),
  request: updating('insert-msg'),
};

export const messageDeeds: Deed[] = [
  { name: 'writing a message', ...newMessage },
  {
    name: 'writing a message with a video',
    ...newMessage,
    complete: async (page) => {
      // Repeats the recipients' step, because this `complete` replaces the one from `newMessage`.
      await newMessage.complete(page);
      await clickInDialog(page, 'Allega', 'Video');
      const film = { name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.from('film') };
      await page.locator('input[type=file]').setInputFiles(film);
    },
    // Counts only messages with exactly one attachment, so a message stored without its video, or
    // with the video twice, isn't taken for the result.
    list: async (anna) =>
      (await messages(anna)).filter(({ attachments }: Message) => attachments.length === 1),
  },
  {
    name: 'editing a message',
    ...ofMessages,
    prepare: writeMessage,
    open: (page, oldName) => chooseFromMenu(page, 'vn-message', oldName, 'Modifica'),
    field: messageField,
    send: saveButton,
    request: { method: 'PUT', path: 'message/*' },
  },
  {
    name: 'deleting a message',
    ...ofMessages,
    prepare: writeMessage,
    open: (page, oldName) => chooseFromMenu(page, 'vn-message', oldName, 'Elimina'),
    send: okButton,
    request: updating('delete-msg'),
  },
  {
    name: 'writing a reply',
    ...ofReplies,
    open: (page) => page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click(),
    field: messageField,
    // Searched in all messages of the page, so only one reply form may be open at a time.
    send: (page) => page.locator('vn-message').getByRole('button', { name: 'Invia' }),
    request: updating('reply-msg'),
  },
  {
    name: 'editing a reply',
    ...ofReplies,
    prepare: writeReply,
    open: (page, oldName) => chooseFromMenu(page, 'vn-reply', oldName, 'Modifica'),
    field: messageField,
    send: saveButton,
    request: { method: 'PUT', path: 'message/*' },
  },
  {
    name: 'deleting a reply',
    ...ofReplies,
    prepare: writeReply,
    open: (page, oldName) => chooseFromMenu(page, 'vn-reply', oldName, 'Elimina'),
    send: okButton,
    request: updating('delete-msg'),
  },
];
