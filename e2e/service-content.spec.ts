/*
 * Checks how attachments are read, changed, downloaded, listed, shared and deleted through the
 * service's content endpoints. Most tests follow one path: `message` finds a message by its words,
 * `idIn` takes the id of an attachment from it, and `single` or another action sends that id to
 * the endpoint for the attachment's kind. Permissions are tested by repeating a request as another
 * signed-in user. Several tests write to the service and later search for what they wrote, so the
 * words they use must stay unique within their context.
 */
import { readFile } from 'node:fs/promises';

import type { MediaItem } from '../src/contract/media';
import type { Message, SingleContent } from '../src/contract/messages';
import { Caller, test } from './callers';
import { expect } from './fixtures';
import { Uploads } from './uploads';

/**
 * Searches one context and insists on a single hit. If seed data or a test adds a second message
 * with the same words, this fails at once instead of returning an arbitrary one.
 */
const message = async (caller: Caller, box: number, words: string): Promise<Message> => {
  const found = await caller.ask('GET', `context/${box}/messages?search-query=${encodeURIComponent(words)}`);
  expect(found, words).toHaveLength(1);
  return found[0];
};

/**
 * Throws for a message without attachments, so call it before an attachment is deleted or hidden
 * from the caller.
 */
const idIn = ({ attachments }: Message, index = 0) => (attachments[index] as { id: number }).id;

/**
 * `contentId` is the id of an attachment, while the `id` in the reply is that of the message
 * around it.
 */
const single = (caller: Caller, path: string, contentId: number): Promise<SingleContent> =>
  caller.ask('POST', path, { action: 'get-single-content', contentId });

test('returns an attachment with the others of its message, but only from the endpoint for its kind', async ({
  signedIn,
}) => {
  // `map` also passes the index and the array to `signedIn`, so any further parameter added to
  // that function would receive them here.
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
    const original = await message(anna, 106, words);
    const content = await single(anna, path, idIn(original));
    expect(content).toMatchObject({ id: original.id, content: original.content, delperm: '1' });
    expect(content.attachments, words).toHaveLength(original.attachments.length);
    // All attachments of the message come back, and exactly one, the one asked for, is marked
    // `active`.
    expect(content.attachments.filter((item) => item.active)).toEqual([expect.objectContaining(active)]);
    // The wrong endpoint does not answer with an error, but with an empty list of attachments.
    expect((await single(anna, other, idIn(original))).attachments, words).toEqual([]);
  }

  const elsewhere = await message(anna, 302, 'Terzo preventivo');
  // `delperm` is a string, '1' or '0', so both values are truthy in a plain condition.
  expect(await single(anna, 'doc/updateDoc', idIn(elsewhere))).toMatchObject({ delperm: '0' });
  // Carla gets one wording for deleted and for unshared content, so the reply does not tell her
  // which it is.
  const closed = await message(anna, 117, '92 centimetri');
  expect(await single(carla, 'doc/updateDoc', idIn(closed))).toEqual({
    error: 'This content has been deleted, or is no longer shared with you.',
  });
});

test('titles, descriptions and notes can be changed by their authors only, and are stored unchanged', async ({
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  // The double space and the empty anchor are easily lost when markup is tidied, so they reveal
  // any rewriting on the way to storage.
  const markup = '<p style="float: left">Cantina  <a id="salame"></a><b>chiusa</b></p>';
  // Field names differ by endpoint and by reply: a `text` sent to `media/update` returns as
  // `descr` from the update and as `description` from `single`. Here `listed` describes the first
  // reply and `viewed` the second.
  for (const { words, path, sent, listed, viewed } of [
    {
      words: 'dal 2009',
      path: 'media/update',
      sent: { title: 'Sedia', text: '' },
      listed: { title: 'Sedia', descr: '' },
      viewed: { title: 'Sedia', description: '' },
    },
    {
      words: 'Terzo preventivo',
      path: 'doc/updateDoc',
      sent: { text: 'Con il ponteggio' },
      listed: { text: 'Con il ponteggio' },
      viewed: { title: '', description: 'Con il ponteggio' },
    },
    {
      words: 'regole della cantina',
      path: 'blog/updateBlog',
      sent: { title: '', content: markup },
      listed: { title: '', content: markup },
      viewed: { title: '', content: markup },
    },
  ]) {
    const id = idIn(await message(anna, 3, words));
    const before = await single(anna, path, id);
    const update = (caller: Caller) => caller.ask('POST', path, { action: 'update', msgid: id, ...sent });
    expect(await update(anna)).toEqual({ error: expect.stringContaining('Solo chi ha condiviso') });
    // An error alone would not prove that nothing was written, so the content is compared with its
    // state before the attempt.
    expect(await single(anna, path, id)).toEqual(before);
    expect(await update(bruno)).toEqual([expect.objectContaining({ id, ...listed })]);
    expect((await single(anna, path, id)).attachments).toEqual([expect.objectContaining(viewed)]);
  }
});

test('attachments in the seed data can be opened, and are the stored files', async ({ main, signedIn }) => {
  const anna = await signedIn('anna');
  // The parts of the token are joined by commas and sent in the query, as these requests are plain
  // fetches outside `Caller`.
  const Authentication = anna.user.authToken.join(',');
  // `query` is appended after an existing parameter, so it has to start with `&`.
  const open = (path: string, query = '') => fetch(`${main}${path}?Authentication=${Authentication}${query}`);
  for (const { words, path, name, type } of [
    { words: 'Un anno di cantieri', path: 'media', name: 'officina.jpg', type: 'image/jpeg' },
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
    // Comparing bytes rather than lengths also catches a file that was re-encoded on its way.
    expect(stored.equals(await bytesOf(reply)), name).toBe(true);
    if (path === 'file') {
      // Renaming must change the offered file name but leave the bytes as they were.
      await anna.ask('POST', 'doc/updateDoc', { action: 'update', msgid: id, filename: 'Tinte.zip' });
      const renamed = await open(address);
      expect(renamed.headers.get('content-disposition')).toContain('Tinte.zip');
      expect(stored.equals(await bytesOf(renamed))).toBe(true);
    } else {
      // With `isUrl=true` the body is not the media but an address as text, and fetching that
      // address must give the same bytes.
      const playable = await (await open(address, '&isUrl=true')).text();
      expect(stored.equals(await bytesOf(await fetch(playable))), playable).toBe(true);
    }
  }
});

test('every picture of a full gallery has a small thumbnail', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const asked = { action: 'get', objid: 1, in_all_child: 'yes' };
  const media: MediaItem[] = await anna.ask('POST', 'media/update', asked);
  // Items without a thumbnail are dropped and repeated addresses are fetched once.
  const thumbnails = [...new Set(media.map(({ thumbnail }) => thumbnail).filter(Boolean))];
  // Keeps the loop below from passing on an empty or short list.
  expect(thumbnails.length).toBeGreaterThan(50);
  for (const thumbnail of thumbnails) {
    const reply = await fetch(thumbnail);
    expect(reply.ok, thumbnail).toBe(true);
    expect((await bytesOf(reply)).length, thumbnail).toBeLessThan(25_000);
  }
});

test('a document can be opened in an external viewer, which shows only files of this service', async ({
  main,
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const uploads = await Uploads.of(anna, service.address);
  const attachments = [await uploads.upload('Tavola.dwg', 'lines', 'image/vnd.dwg')];
  await anna.write(211, 'Ecco.', 'files', { type: 'internal', attachments });
  // Takes the first attachment of the message, whichever one is active.
  const preview = async (box: number, words: string) =>
    (await single(anna, 'doc/updateDoc', idIn(await message(anna, box, words)))).attachments[0].preview_url;

  const [drawing, written] = [await preview(211, 'Ecco.'), await preview(106, 'Tutte le dispense')];
  expect(await (await fetch(drawing)).text()).toBe('lines');
  expect((await fetch(written)).headers.get('content-type')).toBe('application/pdf');
  // The zip archive has no preview, which is expressed by an empty string rather than a missing
  // field.
  expect(await preview(106, 'Le tinte della pagina')).toBe('');

  // The first two addresses are files of the service, though the drawing has a format that the
  // viewer cannot display. The third keeps the path of a valid file but changes scheme and host,
  // and the fourth is on the service but is not a file; both must be turned down.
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

/** Ids of the context "Progetto" in "Casa sul lago", and of a context directly below it. */
const [PROJECT, PERMITS] = [201, 210];

test('lists attachments by kind, combining search, order, pages and levels', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const link = 'https://lago.example';
  // The entries vary what the search for `R&D 50%` has to cope with: tags and entities inside a
  // note, lower case, a match in the title alone, and a near miss with 40%. The order of writing
  // matters for the lists sorted by date below.
  for (const [box, family, brought] of [
    [
      PROJECT,
      'blogging',
      { type: 'blogging', title: 'Zinco', content: '<p>Costi <b>R</b>&amp;D&nbsp;50%</p>' },
    ],
    [PROJECT, 'files', { type: 'weblink', link, filename: 'Zinco, r&d 50%' }],
    [PERMITS, 'files', { type: 'weblink', link, filename: 'Abete, R&D 50%' }],
    [PERMITS, 'files', { type: 'weblink', link, filename: 'Abete, R&D 40%' }],
    [PERMITS, 'blogging', { type: 'blogging', title: 'Abete, R&D 50%', content: '' }],
    [PERMITS, 'planner', { type: 'planner', title: 'Sopralluogo', descr: '' }],
    [PROJECT, 'planner', { type: 'planner', title: '', descr: 'Firma' }],
  ] as const) {
    await anna.write(box, 'Ecco.', family, brought);
  }
  // Rows without a `filename` fall back to their title; an empty `filename` would be kept, as the
  // default applies to `undefined` only.
  const titles = (rows: { title: string; filename?: string }[]) =>
    rows.map(({ title, filename = title }) => filename);
  const get = (path: string, asked: object) =>
    anna.ask('POST', path, { action: 'get', objid: PROJECT, open_search: 'R&D 50%', ...asked });

  // With one row per page, the two matches from both levels have to fall on separate pages.
  const levels = { in_all_child: 'yes', order_by: 'asc', per_page: 1 };
  const first = await get('doc/updateDoc', { ...levels, page_number: 1 });
  // The first page comes as an object with `data` and `total`, where `total` counts the matches on
  // all pages. The second page is a bare list, so it goes straight into `titles`.
  expect([titles(first.data), first.total]).toEqual([['Abete, R&D 50%'], 2]);
  expect(titles(await get('doc/updateDoc', { ...levels, page_number: 2 }))).toEqual(['Zinco, r&d 50%']);
  const here = await get('doc/updateDoc', { ...levels, page_number: 1, in_all_child: 'no' });
  expect([titles(here.data), here.total]).toEqual([['Zinco, r&d 50%'], 1]);

  // No `in_all_child` is sent, yet the note from the lower context is found too. It was written
  // last and comes first.
  const notes = await get('blog/updateBlog', { order_by: 'datelast', page_number: 1, per_page: 10 });
  expect(titles(notes.data)).toEqual(['Abete, R&D 50%', 'Zinco']);
  const events = await anna.ask('POST', 'planner/planUpdate', { action: 'get', objid: PROJECT });
  // Just the last two events are compared, so earlier ones in the context do not matter. An event
  // without a title keeps an empty one and does not borrow its description.
  expect(titles(events).slice(-2)).toEqual(['Sopralluogo', '']);
});

test('an attachment is visible only to the groups chosen for it, not to all readers of its message', async ({
  main,
  service,
  signedIn,
}) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const uploads = await Uploads.of(anna, service.address);
  const attachments = [await uploads.upload('Conti.txt', 'totals', 'text/plain')];
  const { groups } = await anna.ask('GET', `context/${PROJECT}/groups`);
  // Relies on the service listing the groups in this order; another order would share the file
  // with the wrong people.
  const [administrators, members, guests] = (groups as { id: number }[]).map(({ id }) => id);
  await anna.update('insert-msg', {
    objid: PROJECT,
    to: [{ id: administrators }, { id: members }],
    content: 'Solo tra noi.',
    extracontent: 'files',
    extradata: { type: 'internal', attachments },
  });
  const written = await message(anna, PROJECT, 'Solo tra noi');
  const id = idIn(written);
  const modify = (caller: Caller, newgroups: number[]) =>
    caller.ask('POST', 'doc/updateDoc', { action: 'modify-rel-groups', tgcontent: id, newgroups });
  // Looks for the file in three ways: in the list, as single content and as a download. They must
  // agree, so the set of answers may hold one value, which is then returned. A mismatch such as
  // true, false, true fails with all three in the message.
  const finds = async (caller: Caller) => {
    const listed = await caller.ask('POST', 'doc/updateDoc', { action: 'get', objid: PROJECT });
    const opened = await single(caller, 'doc/updateDoc', id);
    const Authentication = caller.user.authToken.join(',');
    const file = await (await fetch(`${main}file/id/${id}`, { headers: { Authentication } })).text();
    const all = [
      listed.some((item: { id: number }) => item.id === id),
      'attachments' in opened,
      file === 'totals',
    ];
    expect(new Set(all).size, String(all)).toBe(1);
    return all[0];
  };
  // Bruno belongs to a group the message was sent to, and Carla does not.
  expect([await finds(bruno), await finds(carla)]).toEqual([true, false]);

  expect(await modify(bruno, [guests])).toHaveProperty('error');
  expect(await modify(anna, [])).toEqual({ error: expect.stringContaining('almeno un gruppo') });
  const [, chosen] = await modify(anna, [guests]);
  // Every group is returned with a flag, and only the third, the guests, is now chosen.
  expect(chosen.map(({ targetin }: { targetin: number }) => targetin)).toEqual([0, 0, 1]);
  expect(await anna.update('get-rel-groups-file', { tgcontent: id })).toEqual([{ groupname: 'Ospiti' }]);

  // Anna still finds the file although only guests were chosen, because she shared it. Bruno loses
  // the file but can still read the message, as the next check shows.
  expect([await finds(anna), await finds(bruno), await finds(carla)]).toEqual([true, false, true]);
  expect((await message(bruno, PROJECT, 'Solo tra noi')).attachments).toEqual([]);
  // Only the file was shared with Carla, not the text of the message.
  expect(await single(carla, 'doc/updateDoc', id)).toMatchObject({ content: '' });
  // Knowing the id of the message does not help Carla: its replies come back as an empty list.
  expect(await carla.update('get-replies', { msgid: written.id })).toEqual([]);
});

test('an event keeps its times when it is renamed, and deleting it keeps its message', async ({
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  // Times are sent in UTC but returned as local time without a zone: 12:30 UTC in July becomes
  // 14:30, two hours ahead in summer.
  const [start, end] = ['2027-07-01T12:30:00.000Z', '2027-07-01T13:30:00.000Z'];
  await anna.write(PROJECT, 'Si parte.', 'planner', {
    type: 'planner',
    title: 'Posa',
    descr: '',
    start,
    end,
  });
  const msgid = idIn(await message(anna, PROJECT, 'Si parte'));
  const plan = (caller: Caller, action: string, fields = {}) =>
    caller.ask('POST', 'planner/planUpdate', { action, msgid, objid: PROJECT, ...fields });
  const summer = { start: '2027-07-01 14:30:00', end: '2027-07-01 15:30:00' };
  // The unchanged times are sent along with the new title. Reading them as local time would move
  // the event by two hours.
  expect(await plan(anna, 'update', { title: 'Scavo', descr: '', start, end })).toMatchObject([
    { title: 'Scavo', ...summer },
  ]);
  expect(await plan(bruno, 'delete-cal')).toHaveProperty('error');
  // The reply to a deletion is a list within a list, and still describes the removed event.
  expect(await plan(anna, 'delete-cal')).toMatchObject([[{ id: msgid, ...summer }]]);
  expect(await plan(bruno, 'get')).not.toContainEqual(expect.objectContaining({ id: msgid }));
  // The message survives as plain text, with its `extratype` emptied and no attachments.
  expect(await message(bruno, PROJECT, 'Si parte')).toMatchObject({ extratype: '', attachments: [] });
});

/**
 * Being a `const`, this can be used above only because the test bodies run after the whole module
 * has been evaluated. It consumes the reply, whose body can be read once.
 */
const bytesOf = async (reply: Response): Promise<Buffer> => Buffer.from(await reply.arrayBuffer());
