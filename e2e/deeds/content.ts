import type { Page } from '@playwright/test';

import type { Message } from '../../src/contract/messages';
import type { Caller } from '../callers';
import type { Deed } from '../faults.spec';
import { dialog } from '../fixtures';
import { messages } from './messages';
import { BOX, askToDelete, beginToWrite, choose, edit, listed, save, tap, yes } from './steps';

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
const addDocument = (caller: Caller, filename: string) =>
  caller.write(BOX, 'Ecco', 'files', { type: 'dropbox', filename, link: 'https://files.example/a' });
const addNote = (caller: Caller, title: string) =>
  caller.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title, content: '<p>Noce</p>' });
const addEvent = (caller: Caller, title: string) => {
  const now = new Date().toISOString();
  return caller.write(BOX, 'Ecco', 'planner', {
    type: 'planner',
    title,
    descr: 'Noce',
    start: now,
    end: now,
  });
};

async function openEvent(page: Page, before: string): Promise<void> {
  const day = page.locator('[aria-current=date][aria-expanded]');
  if ((await day.getAttribute('aria-expanded')) === 'false') {
    await day.click();
  }
  await page.locator('vn-day-entries').getByRole('button', { name: before }).click();
}

const ofPictures = { address: `context/${BOX}/media`, list: listed('media/update') };
const ofDocuments = { address: `context/${BOX}/docs`, list: listed('doc/updateDoc') };
const ofNotes = { address: `context/${BOX}/notes`, list: listed('blog/updateBlog') };
const ofEvents = { address: `context/${BOX}/planner`, list: listed('planner/planUpdate') };

export const contentDeeds: Deed[] = [
  {
    name: 'renaming a note',
    address: `context/${BOX}`,
    prepare: addNote,
    open: async (page, before) => {
      await page.locator('vn-attachment-blog').getByRole('button', { name: before }).click();
      await choose(page, 'vn-note-preview', before, 'Modifica');
    },
    field: (page) => dialog(page).getByLabel('Aggiungi titolo'),
    send: save,
    leave: (page) => page.keyboard.press('Escape'),
    request: { path: 'blog/updateBlog', action: 'update' },
    list: titles,
  },
  {
    name: 'deleting a note',
    ...ofNotes,
    prepare: addNote,
    open: askToDelete,
    send: yes,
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
    open: async (page, before) => {
      await page.getByRole('complementary').getByRole('button', { name: before }).click();
      await tap(page, 'Dettagli');
      await beginToWrite(page, 'Modifica', 'Titolo');
    },
    field: (page) => dialog(page).getByLabel('Titolo'),
    send: save,
    leave: (page) => page.keyboard.press('Escape'),
    request: { path: 'doc/updateDoc', action: 'update' },
    list: titles,
  },
  {
    name: 'renaming a picture',
    ...ofPictures,
    prepare: addPicture,
    open: edit,
    field: (page) => dialog(page).getByLabel('Titolo'),
    send: save,
    request: { path: 'media/update', action: 'update' },
  },
  {
    name: 'deleting a picture',
    ...ofPictures,
    prepare: addPicture,
    open: askToDelete,
    send: yes,
    request: { path: 'media/update', action: 'delete-mda' },
  },
  {
    name: 'renaming a document',
    ...ofDocuments,
    prepare: addDocument,
    open: edit,
    field: (page) => dialog(page).getByLabel('Nome del file'),
    send: save,
    request: { path: 'doc/updateDoc', action: 'update' },
  },
  {
    name: 'deleting a document',
    ...ofDocuments,
    prepare: addDocument,
    open: askToDelete,
    send: yes,
    request: { path: 'doc/updateDoc', action: 'delete-file' },
  },
  {
    name: 'restricting a document to groups without the user',
    ...ofDocuments,
    prepare: (_, before, bruno) => addDocument(bruno, before),
    open: async (page, before) => {
      await choose(page, 'li.card', before, 'Altre opzioni');
      await tap(page, 'Modifica permessi');
      await dialog(page).getByLabel('Membri').waitFor();
      for (const group of await dialog(page).getByRole('checkbox').all()) {
        await group.uncheck();
      }
      await dialog(page).getByLabel('Membri').check();
    },
    send: save,
    request: { path: 'doc/updateDoc', action: 'modify-rel-groups' },
  },
  {
    name: 'renaming an event',
    ...ofEvents,
    prepare: addEvent,
    open: async (page, before) => {
      await openEvent(page, before);
      await beginToWrite(page, 'Modifica evento', 'Aggiungi titolo');
    },
    field: (page) => dialog(page).getByLabel('Aggiungi titolo'),
    send: save,
    request: { path: 'planner/planUpdate', action: 'update' },
  },
  {
    name: 'deleting an event',
    ...ofEvents,
    prepare: addEvent,
    open: async (page, before) => {
      await openEvent(page, before);
      await tap(page, 'Elimina evento');
    },
    send: yes,
    request: { path: 'planner/planUpdate', action: 'delete-cal' },
  },
];
