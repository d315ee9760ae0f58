import { readFile } from 'node:fs/promises';

import type { Message, SingleContent } from '../src/contract/messages';
import { Caller, test } from './callers';
import { expect } from './fixtures';
import { Uploads } from './uploads';

const message = async (caller: Caller, box: number, words: string): Promise<Message> => {
  const found = await caller.ask('GET', `context/${box}/messages?search-query=${encodeURIComponent(words)}`);
  expect(found, words).toHaveLength(1);
  return found[0];
};

const idIn = ({ attachments }: Message, index = 0) => (attachments[index] as { id: number }).id;

const single = (caller: Caller, path: string, contentId: number): Promise<SingleContent> =>
  caller.ask('POST', path, { action: 'get-single-content', contentId });

test('one thing is told with its neighbours, where its kind is asked for', async ({ signedIn }) => {
  const [anna, carla] = await Promise.all(['anna', 'carla'].map(signedIn));
  for (const { words, path, other, active } of [
    { words: 'Ho contato', path: 'doc/updateDoc', other: 'media/update', active: { type: 'power-bi' } },
    { words: 'La guida che', path: 'blog/updateBlog', other: 'doc/updateDoc', active: { type: 'blogging' } },
    {
      words: 'Tutte le dispense',
      path: 'doc/updateDoc',
      other: 'blog/updateBlog',
      active: { title: 'Le parole del legno', filename: '1 Le parole del legno.pdf' },
    },
    {
      words: 'sessanta scatti',
      path: 'media/update',
      other: 'blog/updateBlog',
      active: { title: 'Prima di cominciare', filename: 'officina.jpg' },
    },
  ]) {
    const brought = await message(anna, 106, words);
    const told = await single(anna, path, idIn(brought));
    expect(told).toMatchObject({ id: brought.id, content: brought.content, delperm: '1' });
    expect(told.attachments, words).toHaveLength(brought.attachments.length);
    expect(told.attachments.filter((item) => item.active)).toEqual([expect.objectContaining(active)]);
    expect((await single(anna, other, idIn(brought))).attachments, words).toEqual([]);
  }

  const elsewhere = await message(anna, 302, 'Terzo preventivo');
  expect(await single(anna, 'doc/updateDoc', idIn(elsewhere))).toMatchObject({ delperm: '0' });
  const closed = await message(anna, 117, '92 centimetri');
  expect(await single(carla, 'doc/updateDoc', idIn(closed))).toEqual({ error: 'This content is gone.' });
});

test('titles, descriptions and notes are changed by those who may, exactly as they wrote them', async ({
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const markup = '<p style="float: left">Cantina  <a id="salame"></a><b>chiusa</b></p>';
  for (const { words, path, sent, listed, told } of [
    {
      words: 'dal 2009',
      path: 'media/update',
      sent: { title: 'Sedia', text: '' },
      listed: { title: 'Sedia', descr: '' },
      told: { title: 'Sedia', description: '' },
    },
    {
      words: 'Terzo preventivo',
      path: 'doc/updateDoc',
      sent: { text: 'Con il ponteggio' },
      listed: { text: 'Con il ponteggio' },
      told: { title: 'Preventivo tetto Lattoneria Brambati.pdf', description: 'Con il ponteggio' },
    },
    {
      words: 'regole della cantina',
      path: 'blog/updateBlog',
      sent: { title: '', content: markup },
      listed: { title: '', content: markup },
      told: { title: '', content: markup },
    },
  ]) {
    const id = idIn(await message(anna, 3, words));
    const before = await single(anna, path, id);
    const update = (caller: Caller) => caller.ask('POST', path, { action: 'update', msgid: id, ...sent });
    expect(await update(anna)).toEqual({ error: expect.stringContaining('Solo chi l’ha condiviso') });
    expect(await single(anna, path, id)).toEqual(before);
    expect(await update(bruno)).toEqual([expect.objectContaining({ id, ...listed })]);
    expect((await single(anna, path, id)).attachments).toEqual([expect.objectContaining(told)]);
  }
});

test('what the first data brings opens as it is stored', async ({ main, signedIn }) => {
  const anna = await signedIn('anna');
  const Authentication = anna.user.authToken.join(',');
  const open = (path: string) => fetch(main + path, { headers: { Authentication } });
  for (const { words, path, name, type } of [
    { words: 'Un giorno intero', path: 'media', name: 'officina.jpg', type: 'image/jpeg' },
    { words: 'Il mio primo filmato', path: 'media', name: 'cassetto.mp4', type: 'video/mp4' },
    {
      words: 'Le tinte della pagina',
      path: 'file',
      name: 'Tinte per la pagina nuova.zip',
      type: 'application/zip',
    },
  ]) {
    const stored = await readFile(`service/files/${name}`);
    const id = idIn(await message(anna, 106, words));
    const address = `${path}/id/${id}`;
    const reply = await open(address);
    expect(reply.headers.get('content-type')).toBe(type);
    expect(stored.equals(await bytesOf(reply)), name).toBe(true);
    if (path === 'file') {
      await anna.ask('POST', 'doc/updateDoc', { action: 'update', msgid: id, filename: 'Tinte.zip' });
      const renamed = await open(address);
      expect(renamed.headers.get('content-disposition')).toContain('Tinte.zip');
      expect(stored.equals(await bytesOf(renamed))).toBe(true);
    } else {
      const playable = await (await open(`${address}?isUrl=true`)).text();
      expect(stored.equals(await bytesOf(await fetch(playable))), playable).toBe(true);
    }
  }
});

test('a document opens for a viewer that lies elsewhere, and only by an address of this service', async ({
  main,
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const uploads = await Uploads.of(anna, service.address);
  const attachments = [await uploads.upload('Tavola.dwg', 'lines', 'image/vnd.dwg')];
  await anna.write(211, 'Ecco.', 'files', { type: 'internal', attachments });
  const preview = async (box: number, words: string) =>
    (await single(anna, 'doc/updateDoc', idIn(await message(anna, box, words)))).attachments[0].preview_url;

  const [drawing, written] = [await preview(211, 'Ecco.'), await preview(106, 'Tutte le dispense')];
  expect(await (await fetch(drawing)).text()).toBe('lines');
  expect((await fetch(written)).headers.get('content-type')).toBe('application/pdf');
  expect(await preview(106, 'Le tinte della pagina')).toBe('');

  for (const { address, text } of [
    { address: written, text: 'Venatura: il disegno che si vede' },
    { address: drawing, text: 'This document cannot be shown here.' },
    { address: written.replace(/^http:..[^/]*/, 'https://altrove.example'), text: 'non si può mostrare' },
    { address: `${main}people`, text: 'non si può mostrare' },
  ]) {
    await page.goto(`${service.address}/viewers/document?url=${encodeURIComponent(address)}`);
    await expect(page.getByText(text)).toBeVisible();
  }
});

const bytesOf = async (reply: Response): Promise<Buffer> => Buffer.from(await reply.arrayBuffer());
