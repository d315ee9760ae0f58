/*
 * Describes how a user renames, deletes or restricts notes, reports, pictures, documents and
 * events, as data for tests to run. These items are attachments, so each `prepare` writes a
 * message in `BOX` that carries one, and the deed then works on the attachment. Changing and
 * deleting often share a path, and the `action` of the request tells them apart. Each `list`
 * returns rows with a `name`, whatever the service calls that field, so that results can be
 * compared in the same way.
 */
import type { Page } from '@playwright/test';

import type { DocItem } from '../../src/contract/files';
import type { Message } from '../../src/contract/messages';
import type { Caller } from '../callers';
import { dayFromNow } from '../factory-days';
import { dialog } from '../fixtures';
import type { Deed } from './deed';
import { messages } from './messages';
import {
  BOX,
  askToDelete,
  startEditing,
  chooseFromMenu,
  openEditor,
  titlesFrom,
  saveButton,
  clickInDialog,
  yesButton,
} from './steps';

/**
 * Reads the titles from the messages instead of the list of one kind of item. An attachment
 * without a title counts as an empty name.
 */
const titles = async (anna: Caller) =>
  (await messages(anna)).flatMap(({ attachments }: Message) =>
    attachments.map((item) => ({ name: 'title' in item ? item.title : '' })),
  );

const addPicture = (caller: Caller, title: string) =>
  caller.write(BOX, 'Ecco', 'media', {
    type: 'dropbox-image',
    title,
    res_link: 'https://pictures.example/a.png',
    link: 'https://pictures.example/a',
  });
/**
 * A document has no title here: its `filename` is what the deeds rename and look for.
 */
const addDocument = (caller: Caller, filename: string) =>
  caller.write(BOX, 'Ecco', 'files', { type: 'dropbox', filename, link: 'https://files.example/a' });
const addNote = (caller: Caller, title: string) =>
  caller.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title, content: '<p>Noce</p>' });
/**
 * The event is today, from 11:00 to 12:00 UTC, because `openEvent` looks only at the current day.
 */
const addEvent = (caller: Caller, title: string) => {
  const today = dayFromNow(0);
  return caller.write(BOX, 'Ecco', 'planner', {
    type: 'planner',
    title,
    descr: 'Noce',
    start: `${today}T11:00:00.000Z`,
    end: `${today}T12:00:00.000Z`,
  });
};

/**
 * Clicking a day that is already expanded could close it again, so the click happens only if
 * `aria-expanded` is "false".
 */
async function openEvent(page: Page, oldName: string): Promise<void> {
  const day = page.locator('[aria-current=date][aria-expanded]');
  if ((await day.getAttribute('aria-expanded')) === 'false') {
    await day.click();
  }
  await page.locator('vn-day-entries').getByRole('button', { name: oldName }).click();
}

const ofPictures = { address: `context/${BOX}/media`, list: titlesFrom('media/update') };
const ofDocuments = {
  address: `context/${BOX}/docs`,
  // The service returns file names, which are mapped to `name` as in the other lists.
  list: async (anna: Caller) => {
    const rows: DocItem[] = await anna.ask('POST', 'doc/updateDoc', { action: 'get', objid: BOX });
    return rows.map(({ filename: name }) => ({ name }));
  },
};
const ofNotes = { address: `context/${BOX}/notes`, list: titlesFrom('blog/updateBlog') };
const ofEvents = { address: `context/${BOX}/planner`, list: titlesFrom('planner/planUpdate') };

export const contentDeeds: Deed[] = [
  {
    name: 'renaming a note',
    address: `context/${BOX}`,
    prepare: addNote,
    // Starts from the message in the box, not from the list of notes, and reaches the editor
    // through the preview of the note. For this reason the deed compares the titles in the
    // messages.
    open: async (page, oldName) => {
      await page.locator('vn-attachment-blog').getByRole('button', { name: oldName }).click();
      await chooseFromMenu(page, 'vn-note-preview', oldName, 'Modifica');
    },
    field: (page) => dialog(page).getByLabel('Aggiungi titolo'),
    send: saveButton,
    // The preview is still open after saving, so Escape closes it.
    close: (page) => page.keyboard.press('Escape'),
    request: { path: 'blog/updateBlog', action: 'update' },
    list: titles,
  },
  {
    name: 'deleting a note',
    ...ofNotes,
    prepare: addNote,
    open: askToDelete,
    send: yesButton,
    request: { path: 'blog/updateBlog', action: 'delete-blg' },
  },
  {
    name: 'renaming a report',
    address: `context/${BOX}`,
    prepare: (anna, title) =>
      anna.write(BOX, 'Ecco', 'files', {
        type: 'power-bi',
        title,
        link: 'https://reports.example/a',
        pbi_report_id: 'a',
      }),
    // The report is opened from the side region of the box, and its title can be edited only after
    // going to the details.
    open: async (page, oldName) => {
      await page.getByRole('complementary').getByRole('button', { name: oldName }).click();
      await clickInDialog(page, 'Dettagli');
      await startEditing(page, 'Modifica', 'Titolo');
    },
    field: (page) => dialog(page).getByLabel('Titolo'),
    send: saveButton,
    close: (page) => page.keyboard.press('Escape'),
    request: { path: 'doc/updateDoc', action: 'update' },
    list: titles,
  },
  {
    name: 'renaming a picture',
    ...ofPictures,
    prepare: addPicture,
    open: openEditor,
    field: (page) => dialog(page).getByLabel('Titolo'),
    send: saveButton,
    request: { path: 'media/update', action: 'update' },
  },
  {
    name: 'deleting a picture',
    ...ofPictures,
    prepare: addPicture,
    open: askToDelete,
    send: yesButton,
    request: { path: 'media/update', action: 'delete-mda' },
  },
  {
    name: 'renaming a document',
    ...ofDocuments,
    prepare: addDocument,
    open: openEditor,
    field: (page) => dialog(page).getByLabel('Nome del file'),
    send: saveButton,
    request: { path: 'doc/updateDoc', action: 'update' },
  },
  {
    name: 'deleting a document',
    ...ofDocuments,
    prepare: addDocument,
    open: askToDelete,
    send: yesButton,
    request: { path: 'doc/updateDoc', action: 'delete-file' },
  },
  {
    name: 'restricting a document to groups without the user',
    ...ofDocuments,
    // Bruno adds the document instead of Anna, whose caller is the unused first argument. The deed
    // is thus done on a file of somebody else.
    prepare: (_, oldName, bruno) => addDocument(bruno, oldName),
    open: async (page, oldName) => {
      await chooseFromMenu(page, 'li.card', oldName, 'Altre opzioni');
      await clickInDialog(page, 'Modifica permessi');
      // `all()` returns at once with the checkboxes present at that moment. Without this wait the
      // loop could find none and leave the old groups checked.
      await dialog(page).getByLabel('Membri').waitFor();
      for (const group of await dialog(page).getByRole('checkbox').all()) {
        // Unchecking a box that is already clear does nothing, so the state in which the groups
        // start doesn't matter.
        await group.uncheck();
      }
      // Checked last, since the loop has cleared this group too. It remains the only one chosen.
      await dialog(page).getByLabel('Membri').check();
    },
    send: saveButton,
    request: { path: 'doc/updateDoc', action: 'modify-rel-groups' },
  },
  {
    name: 'renaming an event',
    ...ofEvents,
    prepare: addEvent,
    // Opening the event shows its details. The title field is available only after switching to
    // editing.
    open: async (page, oldName) => {
      await openEvent(page, oldName);
      await startEditing(page, 'Modifica evento', 'Aggiungi titolo');
    },
    field: (page) => dialog(page).getByLabel('Aggiungi titolo'),
    send: saveButton,
    request: { path: 'planner/planUpdate', action: 'update' },
  },
  {
    name: 'deleting an event',
    ...ofEvents,
    prepare: addEvent,
    // Leads only as far as the question whether to delete the event, which `send` then answers.
    open: async (page, oldName) => {
      await openEvent(page, oldName);
      await clickInDialog(page, 'Elimina evento');
    },
    send: yesButton,
    request: { path: 'planner/planUpdate', action: 'delete-cal' },
  },
];
