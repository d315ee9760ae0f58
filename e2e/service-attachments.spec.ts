/*
 * Calls the service over HTTP, without opening a page, to check how files are uploaded, attached
 * to messages and handed out again. A caller uploads into a folder of their own through `Uploads`,
 * and what `upload` returns goes into the `extradata` of an `insert-msg` request. The tests then
 * read the message as another user, who may or may not be among the recipients. Refusals matter as
 * much as successes here: the tests check the error and, for invalid attachments, that no message
 * was stored. Homework follows the same path and adds answers that students hand in and the
 * teacher checks.
 */
import { request as httpRequest } from 'node:http';

import type { Message } from '../src/contract/messages';
import type { TaskAnswer } from '../src/contract/tasks';
import { Caller, test as base } from './callers';
import { expect } from './fixtures';
import { Uploads } from './uploads';

/**
 * Provides a function instead of finished uploads, so that a test can get them for several callers
 * and compare their rights.
 */
const test = base.extend<{ uploadsOf: (caller: Caller) => Promise<Uploads> }>({
  uploadsOf: async ({ service }, use) => use((caller) => Uploads.of(caller, service.address)),
});

/** A message to the members of "Interni" in "Casa sul lago". Bruno is a member, Carla isn't. */
const message = { objid: 211, to: [{ id: 2111 }], content: 'Ecco.' };

/**
 * Asks for a single message and relies on the service returning the newest first. Without any
 * message, the result is undefined despite its type.
 */
const newest = async (caller: Caller): Promise<Message> =>
  (await caller.ask('GET', `context/${message.objid}/messages?per_page=1`))[0];

test('an interrupted upload in parts can be continued', async ({ service, signedIn, uploadsOf }) => {
  const uploads = await uploadsOf(await signedIn('anna'));
  // The name contains spaces, an ampersand, an apostrophe, parentheses and an accent, which have
  // to be encoded the same way for signing and for sending.
  const key = `${uploads.folder}R&D l'età (1).txt`;
  const headers = { 'Content-Type': 'text/plain', 'Content-Encoding': 'base64' };
  expect((await uploads.send('HEAD', key)).status).toBe(404);

  // Begins an upload in parts. The service answers with XML, and the id in it ties the following
  // parts together.
  const started = await (await uploads.send('POST', key, '?uploads=', { headers })).text();
  const uploadId = /<UploadId>(.*)<\/UploadId>/.exec(started)![1];
  const part = (number: number, body: string) =>
    uploads.send('PUT', key, `?partNumber=${number}&uploadId=${uploadId}`, { body });
  // This text is replaced below by sending part 1 again, so it must not appear in the finished
  // file.
  await part(1, 'broken on ');
  // Lets the next PUT reach the storage but loses the answer. For the client this looks like a
  // failure, and it can't know whether part 2 has arrived.
  await service.answer({
    base: 'storage',
    method: 'PUT',
    path: 'vontrel-temp/*/*',
    drop: 'answer',
    times: 1,
  });
  await expect(part(2, 'parts')).rejects.toThrow();
  // Sends both parts again, one after the other. The same number replaces an earlier part, and
  // each answer brings the tag that is needed to complete the upload.
  const tags = [await part(1, 'in two '), await part(2, 'parts')].map(({ headers }) => headers.get('ETag'));

  // Parts are numbered from 1, while `at` starts at 0. The tags therefore have to stay in the
  // order of the parts.
  const body = tags
    .map((tag, at) => `<Part><PartNumber>${at + 1}</PartNumber><ETag>${tag}</ETag></Part>`)
    .join('');
  const complete = () => uploads.send('POST', key, `?uploadId=${uploadId}`, { body });
  const completed = await (await complete()).text();
  // Completing twice gives the same answer. A client that has lost the first one can simply repeat
  // the request.
  expect(await (await complete()).text()).toBe(completed);
  const head = await uploads.send('HEAD', key);
  // "in two " has 7 bytes and "parts" has 5, which makes 12. Type and encoding were given when the
  // upload began, not with the parts. The encoding is kept as a mere label: the text isn't base64
  // and comes back unchanged.
  expect(Object.fromEntries(head.headers)).toMatchObject({
    'content-length': '12',
    'content-type': 'text/plain',
    'content-encoding': 'base64',
  });
  expect(completed).toContain(head.headers.get('ETag'));

  const address = await uploads.readAddress(key);
  expect(await (await fetch(address)).text()).toBe('in two parts');
  // An address is valid for its own file: with another name in it, the service refuses it.
  expect((await fetch(address.replace('R%26D', 'other'))).status).toBe(403);
  // With a validity of 0, the address has expired by the time it is used.
  expect((await fetch(await uploads.readAddress(key, 0))).status).toBe(403);
});

test('keeps running when an upload is cancelled', async ({ request, main, service }) => {
  // Uses Node's own client, because the test has to send part of a body and then break off. The
  // request announces 1,000,000 bytes but writes 13.
  const upload = httpRequest(`${service.address}/storage/vontrel-temp/film.mp4`, {
    method: 'PUT',
    headers: { 'Content-Length': 1_000_000 },
  });
  // Listens before the request is destroyed. Without a listener for `error`, Node would throw the
  // error and end the test.
  const broken = new Promise((resolve) => upload.on('error', resolve));
  upload.write('the beginning');
  // Waits until the service has received the request. If it were destroyed earlier, the service
  // might not notice anything, and the test would prove nothing.
  await expect.poll(() => service.requests('vontrel-temp/film.mp4')).toHaveLength(1);
  upload.destroy(new Error('cancelled'));
  await broken;
  // Another request still gets an answer, so the broken upload hasn't brought the service down.
  expect((await request.get(`${main}clusters`)).status()).toBe(200);
});

test('users can upload only into their own folders', async ({ signedIn, uploadsOf }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  // Of the second user, the test needs just the folder, as a place where the first one must not
  // write.
  const [uploads, { folder }] = [await uploadsOf(anna), await uploadsOf(bruno)];
  // Three places with the user's own id are allowed. The same kinds of places with another user's
  // id are refused, and so is a key outside any folder.
  for (const { key, status } of [
    { key: `${uploads.folder}a.txt`, status: 200 },
    { key: `cognito/vn-tasks/${anna.user.id}/106/a.txt`, status: 200 },
    { key: `cognito/kmxdata/${anna.user.id}/106/a.txt`, status: 200 },
    { key: `${folder}a.txt`, status: 403 },
    { key: `cognito/vn-tasks/${bruno.user.id}/106/a.txt`, status: 403 },
    { key: 'a.txt', status: 403 },
  ]) {
    // The key is the message of the assertion, so that a failure tells which case it was.
    expect((await uploads.send('PUT', key, '', { body: 'a' })).status, key).toBe(status);
  }
});

test('returns every kind of attachment to its author and its readers', async ({ signedIn, uploadsOf }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const uploads = await uploadsOf(anna);
  const files = [
    await uploads.upload('Uno.png', '1', 'image/png'),
    await uploads.upload('Due.png', '2', 'image/png'),
  ];
  const film = await uploads.upload('Lago.mp4', 'a film', 'video/mp4');
  const link = 'https://drive.example/a?b=R%26D';
  // Uploaded files are expected under an address of the service's own, whatever the rest of it is.
  // Matching a pattern avoids depending on ids.
  const ownAddress = expect.stringMatching(/^http.*\/uploaded\//);
  const fromDrive = { title: 'Lago', filename: 'Lago', link };
  const times = { start: '2026-07-01T07:00:00.000Z', end: '2026-12-01T17:30:00.000Z' };
  // The same times in Italy: 07:00 UTC is 09:00 in July, in summer time, and 17:30 UTC is 18:30 in
  // December, in winter time. One date in each half of the year reveals a fixed offset.
  const localTimes = { start: '2026-07-01 09:00:00', end: '2026-12-01 18:30:00' };
  const markup = '<p style="color: #c00">Prima  <b>riga</b></p>';

  // Each case is compared from two sides: `created` with the first attachment in the answer to the
  // author, `attachments` with what a reader gets. Both name only some of the properties, and
  // further ones are allowed. A case without `created` leaves the author's side unchecked apart
  // from the number of attachments.
  for (const { family, extradata, created = {}, attachments } of [
    {
      family: 'media',
      extradata: { type: 'image', attachments: files },
      created: { type: 'image', title: 'Uno.png', image: ownAddress, author_name: 'Anna', edit: '1' },
      attachments: [{ type: 'image', res_link: ownAddress }, { type: 'image' }],
    },
    {
      family: 'media',
      extradata: { type: 'video-file', ...film, link: await uploads.readAddress(film.file_key) },
      created: { title: 'Lago.mp4', image: ownAddress },
      attachments: [{ type: 'video-file', title: 'Lago.mp4', link: ownAddress }],
    },
    ...['youtube', 'vimeo'].map((type) => ({
      family: 'media',
      extradata: { type, link },
      created: { image: link },
      attachments: [{ type, link, res_link: '' }],
    })),
    ...['dropbox', 'googledrive', 'onedrive'].flatMap((drive) => [
      {
        family: 'media',
        extradata: { type: `${drive}-image`, ...fromDrive, res_link: `${link}#preview` },
        created: { title: 'Lago', thumbnail: `${link}#preview` },
        attachments: [{ type: `${drive}-image`, res_link: `${link}#preview`, link }],
      },
      {
        family: 'files',
        extradata: { type: drive, ...fromDrive },
        created: { filename: 'Lago', content: link },
        attachments: [{ type: drive, filename: 'Lago', link }],
      },
    ]),
    {
      family: 'files',
      extradata: { type: 'internal', attachments: files },
      created: {
        extension: 'png',
        objtype: 'context',
        content: expect.stringMatching(/^http.*\/file\/id\/\d+\?t=/),
      },
      attachments: [{ type: 'internal', filename: 'Uno.png' }, { filename: 'Due.png' }],
    },
    {
      family: 'files',
      extradata: { type: 'weblink', link, filename: '' },
      created: { filename: link, content: link },
      attachments: [{ type: 'weblink', link, filename: '' }],
    },
    {
      family: 'files',
      extradata: { type: 'power-bi', link: 'reports.example/a', title: 'Visite', pbi_report_id: 'a' },
      created: { title: 'Visite', content: 'https://reports.example/a' },
      attachments: [{ type: 'power-bi', title: 'Visite', pbi: { report_id: 'a' } }],
    },
    {
      family: 'blogging',
      extradata: { type: 'blogging', title: '', content: markup },
      created: { title: '', content: markup },
      attachments: [{ type: 'blogging', content: markup }],
    },
    {
      family: 'planner',
      extradata: { type: 'planner', title: 'Posa', descr: 'Alle nove', ...times },
      created: { ...localTimes, allday: '0' },
      attachments: [{ type: 'planner', title: 'Posa', descr: 'Alle nove', ...localTimes }],
    },
    {
      family: 'planner',
      extradata: { type: 'planner', title: 'Un giorno' },
      attachments: [{ title: 'Un giorno', start: '', end: '' }],
    },
    {
      family: 'task',
      extradata: {
        type: 'tasks',
        title: 'Tinte',
        assigned_to: 2,
        responsible: '2',
        ...times,
        attachments: files,
      },
      created: { ...localTimes, assigned_to: 2, responsible_detail: { name: 'Bruno' }, is_attachment: true },
      attachments: [{ task_type: 'tasks', assigned_to_name: 'Bruno Marchetti', task_attachment: true }],
    },
    {
      family: 'task',
      extradata: { type: 'homework', title: 'Tinte', assigned_to_group: '2111', start: '', end: '' },
      created: { assigned_to: 0, assigned_to_group_title: 'Membri', end: '', undone: '0' },
      attachments: [{ task_type: 'homework', assigned_to_name: 'Membri', is_admin_author: 0 }],
    },
  ]) {
    const [sent] = await anna.update('insert-msg', { ...message, extracontent: family, extradata });
    const kind = JSON.stringify(extradata);
    // The number depends on the kind: two files sent as `internal` become two attachments, while a
    // task with the same two files is one attachment.
    expect(sent.attachments, kind).toHaveLength(attachments.length);
    expect(sent.attachments[0], kind).toMatchObject(created);
    // Comparing the id makes sure that the reader's message is the one just sent, and not one from
    // an earlier round of the loop.
    expect(await newest(bruno), kind).toMatchObject({ id: sent.id, extratype: family, attachments });
  }
});

test('refuses invalid attachments and tells why', async ({ signedIn, uploadsOf }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const [uploads, others] = [await uploadsOf(anna), await uploadsOf(bruno)];
  const picture = await uploads.upload('Lago.png', 'lake', 'image/png');
  const film = await uploads.upload('Lago.mp4', 'a film', 'video/mp4');
  // Has the same name as the first user's picture but lies in another user's folder. A check by
  // name alone would let it pass.
  const foreign = await others.upload('Lago.png', 'lake', 'image/png');
  const task = { title: 'Tinte' };
  const before = (await newest(anna)).id;

  // Takes `family` and `error` out of each case, and the rest is sent as `extradata`. The three
  // video cases differ only in the link: an expired one, a valid one that belongs to the picture,
  // and an empty one. They get the same error.
  for (const { family = 'files', error, ...extradata } of [
    {
      type: 'internal',
      attachments: [picture, foreign],
      error: '«Lago.png» non è tra i file caricati',
    },
    { type: 'internal', attachments: [{ ...picture, file_key: 'a' }], error: 'non è tra i file' },
    { type: 'internal', attachments: [], error: 'Allega almeno un file' },
    ...[await uploads.readAddress(film.file_key, 0), await uploads.readAddress(picture.file_key), ''].map(
      (link) => ({ family: 'media', type: 'video-file', ...film, link, error: 'è scaduto' }),
    ),
    { family: 'blogging', type: 'blogging', title: ' ', content: '', error: 'è vuoto' },
    { family: 'planner', type: 'planner', title: 'Posa', start: 'domani', error: 'Questa data non esiste' },
    { family: 'task', type: 'tasks', ...task, responsible: 3, error: 'non è tra i destinatari' },
    {
      family: 'task',
      type: 'homework',
      ...task,
      assigned_to_group: 2110,
      error: 'uno dei gruppi destinatari',
    },
  ]) {
    const reply = await anna.update('insert-msg', { ...message, extracontent: family, extradata });
    // The answer consists of the error alone, without a message next to it.
    expect(reply).toEqual({ error: expect.stringContaining(error) });
  }
  // The newest message is still the one from before the loop, so none of the refused ones was
  // stored.
  expect((await newest(anna)).id).toBe(before);
});

test('readers can open an uploaded file, which stays as it was when sent', async ({
  main,
  signedIn,
  uploadsOf,
}) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const uploads = await uploadsOf(anna);
  // Passes the login in the address instead of a header, as is needed when a browser opens a file
  // from a plain link. Without `Range`, no such header is sent, and the whole file is requested.
  const open = (caller: Caller, path: string, Range = '') => {
    const address = new URL(main + path);
    address.searchParams.set('Authentication', caller.user.authToken.join(','));
    return fetch(address, { headers: Range ? { Range } : {} });
  };
  // Sends as the author but returns the attachment as the reader sees it, so the ids and links
  // used below are those from the reader's message.
  const send = async (family: string, extradata: object): Promise<{ id: number; link: string }> => {
    await anna.update('insert-msg', { ...message, extracontent: family, extradata });
    return (await newest(bruno)).attachments[0] as { id: number; link: string };
  };

  // A PDF may be shown in the browser. HTML and SVG can contain scripts, which would run under the
  // address of the service, so they are offered as downloads.
  for (const { name, type, disposition } of [
    { name: 'L’età (1).pdf', type: 'application/pdf', disposition: 'inline' },
    { name: 'pagina.html', type: 'text/html', disposition: 'attachment' },
    { name: 'disegno.svg', type: 'image/svg+xml', disposition: 'attachment' },
  ]) {
    const attachments = [await uploads.upload(name, 'as it was', type)];
    const { id } = await send('files', { type: 'internal', attachments });
    // Uploads other content under the same name after the message was sent. The reader must still
    // get the first content.
    await uploads.upload(name, 'another', type);
    const reply = await open(bruno, `file/id/${id}`);
    // Takes this header out, because the name in it is percent-encoded and has to be decoded
    // before it can be compared.
    const { 'content-disposition': sentDisposition, ...headers } = Object.fromEntries(reply.headers);
    expect(decodeURIComponent(sentDisposition)).toBe(`${disposition}; filename*=UTF-8''${name}`);
    expect(headers).toMatchObject({ 'content-type': type, 'x-content-type-options': 'nosniff' });
    expect(await reply.text()).toBe('as it was');
    // Carla isn't a member of the group. She gets an error as JSON, which doesn't reveal whether
    // the file exists.
    expect(await (await open(carla, `file/id/${id}`)).json()).toEqual({
      error: 'This document has been deleted, or is no longer shared with you.',
    });
  }

  // Ten bytes, each digit equal to its own position, so that a wrong range can be read directly
  // from the content.
  const film = await uploads.upload('Lago.mp4', '0123456789', 'video/mp4');
  const { id, link } = await send('media', {
    type: 'video-file',
    ...film,
    link: await uploads.readAddress(film.file_key),
  });
  // With `isUrl=true`, the answer is the address of the film as text instead of the film itself.
  // This address then works without a login.
  expect(await (await open(bruno, `media/id/${id}?isUrl=true`)).text()).toBe(link);
  expect(await (await fetch(link)).text()).toBe('0123456789');
  // Positions count from 0 and include the last byte, so 2-4 gives three bytes. An end beyond the
  // file is cut to 9, and -3 means the last three bytes, from 7 to 9. A start at 10 is behind the
  // last byte, which gives status 416 and the mere length.
  for (const { range, status, content, bytes } of [
    { range: 'bytes=0-', status: 206, content: '0123456789', bytes: 'bytes 0-9/10' },
    { range: 'bytes=2-4', status: 206, content: '234', bytes: 'bytes 2-4/10' },
    { range: 'bytes=8-99', status: 206, content: '89', bytes: 'bytes 8-9/10' },
    { range: 'bytes=-3', status: 206, content: '789', bytes: 'bytes 7-9/10' },
    { range: 'bytes=10-', status: 416, content: '', bytes: 'bytes */10' },
  ]) {
    const reply = await open(bruno, `media/id/${id}`, range);
    expect([reply.status, await reply.text(), reply.headers.get('Content-Range')], range).toEqual([
      status,
      content,
      bytes,
    ]);
  }
  expect(await (await open(carla, `media/id/${id}`)).json()).toHaveProperty('error');

  // Looks for a message in another context by its text, to check a picture that wasn't uploaded in
  // this test.
  const [{ attachments }] = await anna.ask('GET', 'context/106/messages?search-query=foto%20sola');
  const drawn = await open(anna, `media/id/${attachments[0].id}`);
  expect(drawn.headers.get('content-type')).toBe('image/svg+xml');
});

test('uploads count towards the used space until their message is deleted', async ({
  signedIn,
  uploadsOf,
}) => {
  const anna = await signedIn('anna');
  const attachments = [await (await uploadsOf(anna)).upload('Lago.txt', '0123456789', 'text/plain')];
  // Asks for the three counters anew at each call, so the results before and after a change can be
  // compared.
  const used = async () => {
    const box = await anna.ask('POST', 'place/update', { action: 'get-this', objid: 211 });
    return [box.used_space, box.used_space_global, box.used_space_context];
  };
  const before = await used();
  const fields = { ...message, extracontent: 'files', extradata: { type: 'internal', attachments } };
  const [{ id }] = await anna.update('insert-msg', fields);
  // The file has ten characters of one byte each, so each of the three counters grows by 10.
  // Deleting the message brings them back to the old values.
  expect(await used()).toEqual(before.map((bytes) => bytes + 10));
  await anna.update('delete-msg', { msgid: id });
  expect(await used()).toEqual(before);

  // Sends the same file to a place whose plan has no room for it. The error comes with a code of
  // its own, which clients can tell apart from other refusals.
  const elsewhere = { ...fields, objid: 1201, to: [{ id: 12011 }] };
  expect(await anna.update('insert-msg', elsewhere)).toEqual({
    error: expect.stringContaining('Lo spazio del piano non basta'),
    error_code: 601,
  });
});

test('homework can be handed in, downloaded and checked by authorised users only', async ({
  main,
  signedIn,
  uploadsOf,
}) => {
  const [noemi, anna, bruno, marta] = await Promise.all(['noemi', 'anna', 'bruno', 'marta'].map(signedIn));
  // Noemi sets the homework, Anna and Bruno belong to the group that has to do it, and Marta
  // doesn't.
  const attachments = [await (await uploadsOf(noemi)).upload('Scaletta.txt', 'one, two', 'text/plain')];
  await noemi.update('insert-msg', {
    objid: 106,
    to: [{ id: 1061 }, { id: 16 }],
    content: 'Per giovedì',
    extracontent: 'task',
    extradata: {
      type: 'homework',
      title: 'Il cassetto',
      text: 'Dieci righe',
      assigned_to_group: 16,
      attachments,
    },
  });
  // Takes the id from the message as a student sees it. The addresses of the homework below are
  // built from it.
  const [{ id }] = (await anna.ask('GET', 'context/106/messages?per_page=1'))[0].attachments;
  const task = `tasks/homework/${id}`;
  const open = async (caller: Caller, path: string) => {
    const headers = { Authentication: caller.user.authToken.join(',') };
    return (await fetch(main + path, { headers })).text();
  };

  const opened = await anna.ask('GET', `${task}/attachments`);
  expect(opened).toMatchObject({
    attachments: {
      task: { id, content: 'Dieci righe', assigned_to_group: 16, is_admin_author: 0 },
      files: [{ filename: 'Scaletta.txt' }],
    },
  });
  expect(await open(anna, `file/id/${opened.attachments.files[0].id}`)).toBe('one, two');

  // Uploads a file into the folder of `owner` and hands it in as `caller`. They are normally the
  // same person. With a different owner, the test checks that nobody can hand in somebody else's
  // file.
  const handIn = async (caller: Caller, content: string, owner = caller) => {
    const uploads = await uploadsOf(owner);
    const file_path = `cognito/vn-tasks/${owner.user.id}/106/attachment_${id}_${content}.txt`;
    await uploads.send('PUT', file_path, '', { body: content });
    return caller.ask('POST', `${task}/answer?env=production`, {
      file_path,
      file_name: 'Mio.txt',
      context_id: 106,
    });
  };
  // An empty `student` asks for the overview with one entry per student, an id for the answers of
  // this student, and `current_user` for the caller's own.
  const answers = async (caller: Caller, student = ''): Promise<TaskAnswer[]> =>
    (await caller.ask('GET', `${task}/answer?context_id=106&per_page=200&student_id=${student}&`)).items;

  // An empty object means success. Handing in twice is allowed, and the second answer doesn't
  // replace the first but is added to it.
  expect(await handIn(anna, 'first')).toEqual({});
  expect(await handIn(anna, 'second')).toEqual({});
  expect(await handIn(bruno, 'his')).toEqual({});
  // Three refusals: a file from another student's folder, a user outside the group, and the
  // teacher, who set the homework herself.
  expect(await handIn(bruno, 'hers', anna)).toHaveProperty('error');
  expect(await handIn(marta, 'not in class')).toHaveProperty('error');
  expect(await handIn(noemi, 'the teacher’s')).toHaveProperty('error');

  // Bruno handed in last and comes first. Anna has a single entry although she handed in twice,
  // and `total_answers` tells how many there are.
  expect(await answers(noemi)).toMatchObject([
    { submitted_by: 'Bruno Marchetti', total_answers: 1 },
    { submitted_by: 'Anna Ferri', total_answers: 2, status: 'SUBMITTED', comment: '' },
  ]);
  // The newest answer comes first, which the download of "second" confirms below.
  const [latest] = await answers(noemi, String(anna.user.id));
  expect(await answers(anna, 'current_user')).toHaveLength(2);
  // Asking for another student's answers gives an empty list and not an error, while downloading
  // one of them is refused.
  expect(await answers(bruno, String(anna.user.id))).toEqual([]);
  expect(await open(noemi, `${task}/download/${latest.id}`)).toBe('second');
  expect(await open(bruno, `${task}/download/${latest.id}`)).toContain('error');

  const check = (caller: Caller, comment: string) =>
    caller.ask('PUT', `tasks/homework/answer/${latest.id}`, { status: 'CHECKED', comment });
  // A student can't check her own homework, and a comment of 151 characters is too long even for
  // the teacher.
  expect(await check(anna, 'Brava')).toHaveProperty('error');
  expect(await check(noemi, 'a'.repeat(151))).toHaveProperty('error');
  expect(await check(noemi, 'Brava')).toEqual({ status: 'CHECKED', comment: 'Brava' });
  // Reads the state from the message, where the student sees it, and not from the list of answers.
  const status = async () =>
    (await anna.ask('GET', 'context/106/messages?per_page=1'))[0].attachments[0].task_homework_status;
  expect(await status()).toBe('CHECKED');
  // Handing in again after the check sets the state back, so that the teacher can see there is
  // something new to check.
  expect(await handIn(anna, 'third')).toEqual({});
  expect(await status()).toBe('SUBMITTED');
});

test('lists the report apps that a user has connected', async ({ signedIn }) => {
  const apps = async (name: string) => (await signedIn(name)).ask('GET', 'message/my/pbi-apps');
  expect((await apps('anna')).apps).toHaveLength(2);
  // Without connected apps, the answer is an empty object, so `apps` is missing rather than an
  // empty list.
  expect(await apps('carla')).toEqual({});
});
