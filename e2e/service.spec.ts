/*
 * Checks the general behaviour of the test service over HTTP, in a browser page and over
 * WebSocket: sessions, contexts, invitations, messages, documents, live events, and the controls
 * under /local. Most tests sign in one or more seed users and send requests as them, so one user's
 * change can be checked through another user's view. Expected ids, names and counts come from the
 * seed data. Steps within a test often build on each other: a switch, a listener or a group change
 * has to be in place before the request that it affects.
 */
import { request as httpRequest } from 'node:http';

import { WebSocket } from 'ws';

import type { Box } from '../src/contract/boxes';
import type { ReceivedInvitation } from '../src/contract/invitations';
import type { Message } from '../src/contract/messages';
import { Caller, test } from './callers';
import { expect } from './fixtures';

test('requires a valid session except for public requests', async ({ request, main, signedIn }) => {
  const [signed, uid] = (await signedIn('anna')).user.authToken;
  // This is a second session of the same user. Logging out must end this one only, because the
  // first token is still expected to work below.
  const ended = await signedIn('anna');
  await ended.ask('POST', 'logout', {});

  // An unknown address without a token gives 401 and not 404, so the session is checked first. A
  // token is valid only as a pair: the signed part fails with the id of another user, and so does
  // an altered one of the same length.
  for (const { path, token = '', status } of [
    { path: 'clusters', status: 200 },
    { path: 'get-invitation/demo[KEY_TWO]invito', status: 200 },
    { path: 'people', status: 401 },
    { path: 'no-such-address', status: 401 },
    { path: 'people', token: `${signed},${uid}`, status: 200 },
    { path: `people?Authentication=${signed},${uid}`, status: 200 },
    { path: 'people', token: `${signed},bruno-marchetti`, status: 401 },
    { path: 'people', token: `${signed.slice(0, -3)}abc,${uid}`, status: 401 },
    { path: 'people', token: ended.user.authToken.join(','), status: 401 },
  ]) {
    const reply = await request.get(main + path, { headers: { Authentication: token } });
    expect(reply.status(), `${path} with the token "${token}"`).toBe(status);
  }
});

test('the training server accepts only the token that a box has for the app', async ({
  request,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { extra_apps } = await anna.ask('POST', 'place/update', { action: 'get-this', objid: 102 });
  // The box needs at least two apps. The second supplies the valid pair, and the first supplies an
  // app_uid that exists but doesn't match the token.
  const [other, { token, app_uid }] = extra_apps as Box['extra_apps'];

  // Valid tokens get 404, because this URL doesn't exist.
  for (const { status, headers } of [
    { status: 404, headers: { Authorization: `Bearer ${token}`, app_uid } },
    { status: 401, headers: { Authorization: `Bearer ${token}`, app_uid: other.app_uid } },
    { status: 401, headers: { Authorization: `Bearer ${token}` } },
    { status: 401, headers: { Authorization: `Bearer ${token}x`, app_uid } },
    { status: 401, headers: { Authentication: anna.user.authToken.join(',') } },
  ]) {
    const reply = await request.get(`${service.address}/training/no-such-address`, { headers });
    expect(reply.status(), JSON.stringify(headers)).toBe(status);
  }
});

test("returns errors in the user's language", async ({ request, main, signedIn }) => {
  const data = { username: 'anna@vontrel.example', password: 'wrong' };
  // Nobody is signed in here, so the header decides. German isn't available, and the reply falls
  // back to Italian.
  for (const { language, error } of [
    { language: 'en-GB,en', error: 'Wrong email address or password.' },
    { language: 'de', error: 'Indirizzo email o password non corretti.' },
  ]) {
    const headers = { 'Accept-Language': language };
    const reply = await request.post(`${main}login-mobile`, { data, headers });
    expect(await reply.json()).toEqual({ error });
  }

  const [anna, carla] = [await signedIn('anna'), await signedIn('carla')];
  const context = { name: 'Prove', action: 'create', sesscheck: anna.user.id };
  // Signed-in users get their own language: English for Carla, Italian for Anna. The parent id may
  // be a number or text, and a name of spaces counts as missing. In movecontext the destination
  // comes first, so the last case moves 101 into 150, which lies below it.
  for (const { caller, method, path, fields, refusal } of [
    {
      caller: carla,
      method: 'POST',
      path: 'context/create',
      fields: { ...context, parentid: 1, sesscheck: carla.user.id },
      refusal: { error: 'Only administrators of “Ferri Arredi” can do this.' },
    },
    {
      caller: anna,
      method: 'POST',
      path: 'context/create',
      fields: { ...context, parentid: '1', name: ' ' },
      refusal: { error: 'Inserisci un nome.' },
    },
    {
      caller: anna,
      method: 'POST',
      path: 'context/create',
      fields: { ...context, parentid: 12 },
      refusal: { error: 'Lo spazio del piano è esaurito.', error_code: 600 },
    },
    {
      caller: anna,
      method: 'POST',
      path: 'group/update',
      fields: { action: 'kickout-user', objid: 1, tguser: anna.user.id },
      refusal: { error: 'Il proprietario non si può rimuovere: deve restare amministratore.' },
    },
    {
      caller: anna,
      method: 'GET',
      path: 'admin/movecontext/150/101',
      refusal: {
        error:
          "Non puoi spostare un contesto in sé stesso o in un suo sottocontesto. Scegli un'altra destinazione.",
      },
    },
  ]) {
    // The exact comparison also shows that only the refusal about space has an error_code.
    expect(await caller.ask(method, path, fields)).toEqual(refusal);
  }
});

test('changes to contexts and members appear at once in lists and figures', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const below = async (id: number) => (await anna.ask('GET', `context?objid=${id}`)).data;
  const people = async () =>
    (await anna.ask('POST', 'place/update', { action: 'get-this', objid: 2 })).used_members;
  const names = async (id: number) => (await below(id)).map(({ name }: { name: string }) => name);
  // Fixes the starting point. The later checks compare with this empty context and these four
  // members.
  expect([await names(203), await people()]).toEqual([[], 4]);

  const fields = { name: 'Pergola', action: 'create', parentid: 203, sesscheck: anna.user.id };
  const [{ id }] = await anna.ask('POST', 'context/create', fields);
  expect(await names(203)).toEqual(['Pergola']);
  await anna.ask('PUT', `context/update/${id}`, { ...fields, name: 'Glicine' });
  // The destination comes before the moved context. The context must leave the list of 203 and
  // appear in that of 202, still with its new name.
  await anna.ask('GET', `admin/movecontext/202/${id}`);
  expect([await names(203), await names(202)]).toEqual([[], ['Glicine']]);
  await anna.ask('POST', 'group/update', { action: 'kickout-user', objid: 2, tguser: 2 });
  expect(await people()).toBe(3);
  await anna.ask('DELETE', `context/delete/${id}`);
  expect(await names(202)).toEqual([]);
});

test('a new Oxel gets the contexts of the chosen template', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const create = (fields: object) =>
    anna.ask('POST', 'place/create', { name: 'Corso', sesscheck: anna.user.id, ...fields });
  // Sorted by datefirst, the contexts come in the order of the template.
  const names = async (id: number) => {
    const { data } = await anna.ask('GET', `context?objid=${id}&order_by=datefirst`);
    return data.map(({ name }: { name: string }) => name);
  };

  const [ready] = await create({ cluster_id: 2, template_id: 4 });
  expect(await names(ready.id)).toEqual(['Programme', 'Materials', 'Participants', 'Certificates']);
  const [bare] = await create({ cluster_id: 2 });
  expect(await names(bare.id)).toEqual([]);
  // Template 4 works in cluster 2 above, so the refusal comes from combining it with cluster 1.
  expect(await create({ cluster_id: 1, template_id: 4 })).toHaveProperty('error');
});

test('a box keeps its icon until it gets another picture', async ({ request, main, signedIn }) => {
  const anna = await signedIn('anna');
  const { name, image, icon } = await anna.ask('POST', 'place/update', { action: 'get-this', objid: 203 });
  const save = async (picture: string) => {
    const fields = { name, image: picture, sesscheck: anna.user.id };
    return (await anna.ask('PUT', 'context/update/203', fields))[0];
  };
  // Saving the unchanged picture must not replace the icon with the picture, as a new one does
  // below.
  expect(await save(image)).toMatchObject({ image, icon });

  const upload = await request.post(`${main}user/upload`, {
    headers: { Authentication: anna.user.authToken.join(',') },
    multipart: {
      userAction: 'userOxel',
      file: { name: 'glicine.png', mimeType: 'image/png', buffer: Buffer.from('a picture') },
    },
  });
  const { link } = await upload.json();
  expect(await save(link)).toMatchObject({ image: link, icon: link });
  expect(await (await request.get(link)).text()).toBe('a picture');
});

test('an invitation can be answered once, and accepting it gives access to the Oxel', async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const received = (): Promise<ReceivedInvitation[]> => anna.ask('GET', 'received-invitations');
  const answer = (action: string, { id }: ReceivedInvitation) =>
    anna.ask('POST', 'group/update', { action, invid: id });
  const [first, second, ...others] = await received();

  // The reply to accept is a pair: the invitations still open, and a list with the Oxel joined.
  // Decline returns only the declined invitation, inside two lists.
  const [open, [oxel]] = await answer('accept', first);
  expect(open).toEqual([second, ...others]);
  expect(await answer('decline', second)).toEqual([[second]]);
  expect(await received()).toEqual(others);
  // A declined invitation can't be accepted afterwards.
  expect(await answer('accept', second)).toHaveProperty('error');

  const { cell_info } = await anna.ask('POST', 'place/update', { action: 'get-my-oxel' });
  const names = cell_info.map(({ name }: { name: string }) => name);
  expect(names).toContain(first.place_name);
  expect(names).not.toContain(second.place_name);
  expect((await anna.ask('GET', `context?objid=${oxel.id}`)).total).toBeGreaterThan(0);
});

test('pages through messages in both directions', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const list = (query: string): Promise<Message[]> => anna.ask('GET', `context/1/messages?${query}`);
  const all = await list('');
  expect(all.map(({ date }) => date)).toEqual(
    all
      .map(({ date }) => date)
      .sort()
      .reverse(),
  );

  const paged: Message[] = [];
  // The first request has an empty last_id and starts at the newest message. Each later one
  // continues after the last row received. Only the last row of a page may have nextpage, which
  // tells the loop to go on.
  do {
    const rows = await list(`per_page=25&last_id=${paged.at(-1)?.id ?? ''}`);
    expect(rows.slice(0, -1).filter(({ nextpage }) => nextpage)).toEqual([]);
    paged.push(...rows);
  } while (paged.at(-1)?.nextpage);
  expect(paged.map(({ id }) => id)).toEqual(all.map(({ id }) => id));

  // Two messages are newer than the third. Even with reverse=true they come newest first.
  const newer = await list(`reverse=true&last_id=${all[2].id}`);
  expect(newer.map(({ id }) => id)).toEqual([all[0].id, all[1].id]);
});

test('finds messages by box, text and author', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // A box can be named in the path or by id. Searching ignores case and covers text and author,
  // unless search-type limits it: "magnum" occurs in a text but in no author's name. Several types
  // can be listed, also with a space after the comma.
  for (const { path, found } of [
    { path: 'context/124/messages', found: [] },
    { path: 'context/125/messages', found: ['Federica'] },
    { path: 'messages?id=125', found: ['Federica'] },
    { path: 'context/2/messages', found: ['Bruno', 'Carla', 'Marta', 'Anna'] },
    { path: 'messages?search-query=MAGNUM', found: ['Beatrice'] },
    { path: 'messages?search-query=magnum&search-type=person', found: [] },
    { path: 'context/2/messages?search-query=carla&search-type=content', found: [] },
    { path: 'context/2/messages?search-query=carla&search-type=content,%20person', found: ['Carla'] },
    { path: 'context/2/messages?search-by-user-uid=marta-rinaldi', found: ['Marta'] },
  ]) {
    const rows: Message[] = await anna.ask('GET', path);
    expect(
      rows.map(({ author }) => author.split(' ')[0]),
      path,
    ).toEqual(found);
  }
});

test('finds special characters in messages', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const written = ['Budget R&D', 'Budget RD', 'sconto 50%', '50 viti', '1+1=2'];
  for (const content of written) {
    await anna.write(35, content);
  }
  // Each search has a near miss among the texts: "Budget RD" for the &, and "50 viti" for the %,
  // which must not act as a wildcard. Encoding matters for the + too, because a plain + in a query
  // is read as a space.
  for (const { words, found } of [
    { words: 'R&D', found: ['Budget R&D'] },
    { words: '50%', found: ['sconto 50%'] },
    { words: '+', found: ['1+1=2'] },
  ]) {
    const rows: Message[] = await anna.ask(
      'GET',
      `context/35/messages?search-query=${encodeURIComponent(words)}`,
    );
    expect(rows.map(({ content }) => content)).toEqual(found);
  }
});

test('shows a message only to the groups it was sent to', async ({ signedIn }) => {
  const [anna, carla] = [await signedIn('anna'), await signedIn('carla')];
  const read = (caller: Caller): Promise<Message[]> => caller.ask('GET', 'context/2/messages');
  // The tests rely on the seed order here: the newest message is for all, and the third is only
  // for members.
  const [forAll, , forMembers] = await read(anna);
  expect((await read(carla)).map(({ id }) => id)).toContain(forAll.id);
  expect((await read(carla)).map(({ id }) => id)).not.toContain(forMembers.id);

  const more = (caller: Caller, action: string, { id }: Message) =>
    caller.ask('POST', 'message/messageUpdate', { action, msgid: id, tgcontent: id });
  expect(await more(carla, 'get-replies', forAll)).toMatchObject([{ replyto: forAll.id, author_id: 1 }]);
  // The administrators are listed too, so the groups of this message are more than the members
  // alone.
  const groups = await more(anna, 'get-rel-groups', forMembers);
  expect(groups.map(({ name }: { name: string }) => name)).toEqual(['Amministratori', 'Membri']);
  // Knowing the id isn't enough. Carla's refusal leaves open whether the message was deleted or is
  // hidden from her.
  for (const action of ['get-replies', 'get-rel-groups']) {
    expect(await more(carla, action, forMembers)).toEqual({
      error: 'This message has been deleted, or is no longer shared with you.',
    });
  }
});

test('sends live events about messages, replies and invitations to the users concerned', async ({
  signedIn,
}) => {
  const [anna, bruno, carla, irene] = await Promise.all(['anna', 'bruno', 'carla', 'irene'].map(signedIn));
  // The listeners have to be connected before the first message, or its event would be missed.
  // Each array keeps growing, so the poll below can read it again.
  const events = await Promise.all([anna, bruno, carla, irene].map((caller) => caller.listen()));
  const { groups } = await anna.ask('GET', 'context/211/groups?active=true');
  const to = groups.filter(({ name }: { name: string }) => name === 'Membri');

  const content = 'Verde salvia?\n  O grigio?';
  // The box id is sent as text and returned as a number. The line break and the spaces in the
  // content must survive.
  const [message] = await anna.update('insert-msg', { objid: '211', to, content, extracontent: '' });
  expect(message).toMatchObject({ content, author_id: 1, objid: 211, extratype: '', attachments: [] });
  await bruno.update('reply-msg', { msgid: message.id, content: 'Verde.' });
  const [{ id }] = await anna.ask('GET', 'received-invitations');
  await anna.ask('POST', 'group/update', { action: 'decline', invid: id });
  await bruno.update('insert-msg', { objid: 211, to: groups, content: 'Blu' });

  const first = { event_type: 'new-message', user_id: 1, upper_contexts: ['2', '201', '211'] };
  const reply = { event_type: 'reply-message', user_id: 2, message_id: message.id };
  const last = { ...first, user_id: 2 };
  const invitation = { event_type: 'invitation' };
  // Authors get events about their own messages as well. Carla isn't among the members, so she
  // gets only the last message, which went to all groups. Declining the invitation informs Anna
  // and Irene.
  await expect
    .poll(() => events)
    .toEqual([[first, reply, invitation, last], [first, reply, last], [last], [invitation]]);
});

test('refuses invalid messages with the reason, and stores nothing', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // The group ids follow from the box: box 110 has group 1101.
  const members = (objid: number) => [{ id: objid * 10 + 1 }];
  const bring = (extracontent: string, extradata: object) => ({ extracontent, extradata });
  const link = (address: string) => bring('files', { type: 'weblink', content: 'files', link: address });
  // Prepares two refusals for box 110: group 402 becomes inactive and group 401 is deleted. Both
  // have to happen before the messages below.
  await anna.ask('POST', 'group/update', { action: 'unset-view', groupid: 402, objid: 110 });
  await anna.ask('POST', 'group/update', { action: 'delete', groupid: 401, objid: 110 });
  const newest = () => anna.ask('GET', 'messages?per_page=1');
  const before = await newest();

  for (const { objid = 110, fields, error } of [
    { objid: 1601, error: 'non ne fai parte' },
    { fields: { content: '  \n @mail' }, error: 'Il messaggio è vuoto' },
    { fields: { to: [] }, error: 'Scegli almeno un gruppo' },
    { fields: { to: [...members(110), { id: 402 }] }, error: '«Cantiere» non è più attivo' },
    { fields: { to: [{ id: 401 }] }, error: 'non esiste in «Cucina famiglia Rossi»' },
    { fields: { to: members(211) }, error: 'non esiste in «Cucina famiglia Rossi»' },
    { fields: link('http://'), error: "Inserisci solo l'indirizzo" },
    { fields: link('http://vedi www.noce.example'), error: "Inserisci solo l'indirizzo" },
    { fields: link('javascript://noce.example/%0Aalert(1)'), error: "Inserisci solo l'indirizzo" },
    { fields: bring('files', { type: 'hologram' }), error: 'Rimuovilo' },
  ]) {
    // This message is valid by itself, and the fields of each case replace parts of it.
    const message = { objid, to: members(objid), content: 'Noce', extracontent: '', extradata: { type: '' } };
    const reply = await anna.update('insert-msg', { ...message, ...fields });
    expect(reply).toEqual({ error: expect.stringContaining(error) });
  }
  expect(await newest()).toEqual(before);
});

test('accepts a message with a link even if the plan has no space or places left', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const extradata = { type: 'weblink', content: 'files', link: 'https://noce.example/R&D', filename: '' };
  for (const { objid, filename, shown } of [
    { objid: 1201, filename: 'Il noce', shown: 'Il noce' },
    { objid: 1401, filename: '', shown: extradata.link },
  ]) {
    const [message, ...further] = await anna.update('insert-msg', {
      objid,
      to: [{ id: objid * 10 + 1 }],
      content: 'Leggete qui.',
      extracontent: 'files',
      extradata: { ...extradata, filename },
    });
    // The reply has the message and then null. Without a file name the reply shows the address
    // instead, but the list below returns the name as it was sent, even if empty.
    expect(further).toEqual([null]);
    expect(message).toMatchObject({
      extratype: 'files',
      attachments: [{ type: 'weblink', objid, filename: shown, content: extradata.link, edit: '1' }],
    });
    const [listed]: Message[] = await anna.ask('GET', `context/${objid}/messages`);
    expect(listed.attachments).toEqual([{ type: 'weblink', link: extradata.link, filename }]);
  }
});

test('messages and replies can be edited by their author, and deleted by the owner of the box as well', async ({
  signedIn,
}) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const { groups } = await bruno.ask('GET', 'context/302/groups');
  const write = async () => {
    const [{ id }] = await bruno.update('insert-msg', { objid: 302, to: groups, content: 'Tegole' });
    await carla.update('reply-msg', { msgid: id, content: 'Slates' });
    const [reply] = await bruno.update('get-replies', { msgid: id });
    return { message: id, reply: reply.id };
  };
  const { message, reply } = await write();
  const edit = (caller: Caller, id: string) => caller.ask('PUT', `message/${id}`, { content: 'Ardesia' });
  const texts = async () => {
    const [{ content }] = await anna.ask('GET', 'context/302/messages?per_page=1');
    return [content, ...(await anna.update('get-replies', { msgid: message })).map(textOf)];
  };
  // texts uses this function although it is declared later. That works because texts is first
  // called after this line.
  const textOf = ({ content }: { content: string }) => content;

  // The cases build on each other: a refused edit leaves the texts of the case before. Bruno can't
  // edit Carla's reply, although he owns the box and wrote the message.
  for (const { caller, id, after } of [
    { caller: anna, id: message, after: ['Tegole', 'Slates'] },
    { caller: bruno, id: reply, after: ['Tegole', 'Slates'] },
    { caller: carla, id: reply, after: ['Tegole', 'Ardesia'] },
    { caller: bruno, id: message, after: ['Ardesia', 'Ardesia'] },
  ]) {
    await edit(caller, id);
    expect(await texts()).toEqual(after);
  }

  // Anna is an ordinary member of this box, and Bruno owns it.
  expect(await anna.update('delete-msg', { msgid: message })).toHaveProperty('error');
  expect(await anna.update('delete-msg', { msgid: reply })).toHaveProperty('error');
  expect(await carla.update('delete-msg', { msgid: reply })).toEqual({});
  expect(await texts()).toEqual(['Ardesia']);
  expect(await bruno.update('delete-msg', { msgid: message })).toEqual({});
  expect(await bruno.update('get-replies', { msgid: message })).toHaveProperty('error');
});

test('counts a message as seen only by its readers, and only its author can list them', async ({
  signedIn,
}) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const { groups } = await anna.ask('GET', 'context/203/groups');
  const to = groups.filter(({ name }: { name: string }) => name === 'Membri');
  const [{ id, seen_permission }] = await anna.update('insert-msg', { objid: 203, to, content: 'Ulivi' });
  const see = (caller: Caller) => caller.ask('PUT', 'message/view/ids', { msg_ids: [id, '7'] });
  const unseen = async () => (await bruno.ask('GET', 'context/203/messages'))[0];

  expect([seen_permission, (await unseen()).message_seen]).toEqual([1, 0]);
  // Only ids newly counted for the caller are returned. Bruno gets the new message but not "7",
  // and Carla gets none, because the message went only to the members.
  expect([await see(bruno), await see(carla)]).toEqual([{ success: [id] }, { success: [] }]);
  // Only the author's copy has seen_permission. Bruno's has message_seen, which changes from 0 to
  // 1.
  expect(await unseen()).not.toHaveProperty('seen_permission');
  expect((await unseen()).message_seen).toBe(1);
  const { total, users } = await anna.ask('GET', `message/view/${id}`);
  expect([total, users.map(({ name }: { name: string }) => name)]).toEqual([1, ['Bruno']]);
  expect(await bruno.ask('GET', `message/view/${id}`)).toHaveProperty('error');
});

test('returns the state of homework for each reader', async ({ signedIn }) => {
  const heading = 'Il mio attrezzo';
  for (const { name, is_admin_author, task_homework_status } of [
    { name: 'anna', is_admin_author: 1, task_homework_status: '' },
    { name: 'bruno', is_admin_author: 0, task_homework_status: 'SUBMITTED' },
    { name: 'carla', is_admin_author: 0, task_homework_status: '' },
    { name: 'sofia', is_admin_author: 0, task_homework_status: 'CHECKED' },
  ]) {
    const rows: Message[] = await (await signedIn(name)).ask('GET', 'context/106/messages');
    const attachments = rows.flatMap((row) => row.attachments);
    // The box has other attachments too, so the task is found by its type and heading. If it's
    // missing, the check fails with the user's name.
    const task = attachments.find((one) => one.type === 'task' && one.title === heading);
    expect(task, name).toMatchObject({ is_admin_author, task_homework_status, assigned_to_name: 'Classe' });
  }
});

test('opens a document with its file name, for readers of its message only', async ({
  request,
  main,
  signedIn,
}) => {
  const [anna, carla] = [await signedIn('anna'), await signedIn('carla')];
  const rows: Message[] = await anna.ask('GET', 'context/117/messages?search-query=92');
  const [document] = rows[0].attachments as { id: number }[];
  // The token goes in the address, because a link opened in a browser can't send its own header.
  const open = ({ user }: Caller) =>
    request.get(`${main}file/id/${document.id}?Authentication=${user.authToken.join(',')}`);

  // In the filename* form the name is percent-encoded UTF-8, so it's decoded before the spaces and
  // the comma are compared.
  const { 'content-type': type, 'content-disposition': name } = (await open(anna)).headers();
  expect([type, decodeURIComponent(name)]).toEqual([
    'application/pdf',
    "inline; filename*=UTF-8''Mansarda Gentili, tavola 4.pdf",
  ]);
  expect(await (await open(carla)).json()).toEqual({
    error: 'This document has been deleted, or is no longer shared with you.',
  });
});

test('pages of messages have no gaps or duplicates while others write', async ({
  request,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const events = await anna.listen();
  const ids = async (query: string) =>
    (await anna.ask('GET', `context/35/messages?${query}`)).map(({ id }: Message) => id);
  const before = await ids('');
  expect(before).toHaveLength(5000);

  const talk = { listener: 'anna-ferri', box: 35, every: 5, times: 40 };
  await request.post(`${service.address}/local/talk`, { data: talk });
  // The first 15 ids are taken as already read, and the rest is paged while 40 messages arrive.
  // Pages counted from the newest message would shift and repeat rows; last_id keeps the position.
  // The remaining 4985 ids take 13 requests.
  const paged: string[] = before.slice(0, 15);
  while (paged.length < before.length) {
    paged.push(...(await ids(`per_page=400&last_id=${paged.at(-1)}`)));
  }
  expect(paged).toEqual(before);

  // Waiting for the 50 events ensures that the others have finished writing before the new
  // messages are counted.
  await expect.poll(() => events.length).toBe(50);
  expect(events).not.toContainEqual(expect.objectContaining({ user_id: anna.user.id }));
  const newer = await ids(`reverse=true&last_id=${before[0]}`);
  expect(newer).toHaveLength(40);
  expect(await ids('per_page=41')).toEqual([...newer, before[0]]);
});

test('the newest switch that matches a request determines the response', async ({
  request,
  main,
  service,
}) => {
  const clusters = () => request.get(`${main}clusters`);
  await service.answer({ path: 'cluster/*', status: 500 });
  await service.answer({ method: 'POST', status: 500 });
  expect((await clusters()).status()).toBe(200);

  // The newest switch comes first, so the replies come in reverse order: two empty ones after 200
  // ms, one with 403, then this refusal. It has no limit on times and stays in force. A refusal is
  // sent with status 200.
  await service.answer({ path: 'clusters', refuse: { error: 'No', error_code: 600 } });
  await service.answer({ times: 1, status: 403, body: { error: 'Again' } });
  await service.answer({ times: 2, empty: true, delay: 200 });
  for (const { status, body, least } of [
    { status: 200, body: '', least: 200 },
    { status: 200, body: '', least: 200 },
    { status: 403, body: '{"error":"Again"}', least: 0 },
    { status: 200, body: '{"error":"No","error_code":600}', least: 0 },
  ]) {
    const start = performance.now();
    const reply = await clusters();
    expect([reply.status(), await reply.text()]).toEqual([status, body]);
    expect(performance.now() - start).toBeGreaterThanOrEqual(least);
  }

  await service.answer({ action: 'list', refuse: { error: 'Not this list' } });
  const reply = await request.post(`${main}place/update`, { data: { action: 'list' } });
  expect(await reply.json()).toEqual({ error: 'Not this list' });
});

test("a browser doesn't repeat a request whose connection was dropped", async ({ page, service }) => {
  // The page has to be open first, so that the relative address in fetch has an origin.
  await page.goto('');
  await service.answer({ path: 'clusters', drop: true, times: 1 });
  const ask = () =>
    page.evaluate(() =>
      fetch('/server/web/clusters').then(
        ({ ok }) => ok,
        () => 'broken',
      ),
    );
  expect([await ask(), await ask()]).toEqual(['broken', true]);
  // The dropped request is logged with status 0. If the browser had repeated it, the first call
  // would have given true instead of "broken".
  expect((await service.requests('clusters')).map(({ status }) => status)).toEqual([0, 200]);
});

test('a reset restores the seed data and keeps the sessions', async ({ service, signedIn }) => {
  const anna = await signedIn('anna');
  await anna.ask('DELETE', 'context/delete/101');
  expect(await anna.ask('GET', 'context?objid=101')).toHaveProperty('error');
  expect(await service.requests('context/delete/101')).toMatchObject([
    { method: 'DELETE', status: 200, headers: { authentication: anna.user.authToken.join(',') } },
  ]);

  // This switch is set just before the reset. If the reset left it in place, both reads below
  // would fail.
  await service.answer({ path: 'context', status: 500 });
  await service.reset();
  const first = await anna.ask('GET', 'context?objid=101&per_page=12&page_number=1');
  const second = await anna.ask('GET', 'context?objid=101&per_page=12&page_number=2');
  // Page 1 is an object with the total and its rows, but page 2 is a bare list. Together they give
  // the 16 contexts: 12 and 4.
  expect([first.total, first.data.length, second.length]).toEqual([16, 12, 4]);
  expect(await service.requests('context/delete/101')).toEqual([]);
});

test('refuses other websites access to the test endpoints, and serves no files outside its folder', async ({
  service,
}) => {
  const { port } = new URL(service.address);
  /** Sends the path unchanged. Other HTTP clients normalise it first. */
  const ask = (method: string, path: string, headers: Record<string, string> = {}) =>
    new Promise<number | undefined>((resolve, reject) =>
      httpRequest({ host: '127.0.0.1', port, method, path, headers }, (reply) => {
        // Node keeps a response waiting until its body is read, so the body is discarded here.
        reply.resume();
        resolve(reply.statusCode);
      })
        .on('error', reject)
        .end(),
    );
  // A request without an Origin is accepted, and so is one from localhost on another port. The
  // text null, which browsers send for opaque origins, is refused. The Host is checked even where
  // no Origin is sent.
  expect(await ask('POST', '/local/reset')).toBe(200);
  expect(await ask('POST', '/local/reset', { Origin: 'http://localhost:1234' })).toBe(200);
  expect(await ask('POST', '/local/reset', { Origin: 'https://elsewhere.example' })).toBe(403);
  expect(await ask('POST', '/local/reset', { Origin: 'null' })).toBe(403);
  expect(await ask('GET', '/local/requests', { Host: 'elsewhere.example' })).toBe(403);

  // An app address may contain a dot and still get the page, so it isn't taken for a missing file.
  expect(await ask('GET', '/app/context/x@y.it')).toBe(200);
  // The same step up is written plainly, with encoded dots, and with an encoded slash or
  // backslash. Each has to end in an error status.
  for (const up of ['..', '%2e%2e', '..%2f..', '..%5c..']) {
    expect(await ask('GET', `/app/${up}/${up}/${up}/package.json`), up).toBeGreaterThanOrEqual(400);
  }
});

test('sends live events to the subscribers of a channel only', async ({ request, service }) => {
  const socket = new WebSocket(`${service.address.replace('http', 'ws')}/live/app/any-key?protocol=7`);
  const frames: string[] = [];
  socket.on('message', (text) => frames.push(String(text)));
  // The promise is created early, so a close at a later moment can't be missed.
  const closed = new Promise((resolve) => socket.on('close', resolve));
  await expect.poll(() => frames.at(-1)).toContain('pusher:connection_established');
  // Text that isn't JSON must neither close the connection nor get a reply, because exactly three
  // frames are expected below.
  socket.send('not JSON');
  socket.send(JSON.stringify({ event: 'pusher:subscribe', data: { channel: 'mine' } }));
  await expect.poll(() => frames.at(-1)).toContain('pusher_internal:subscription_succeeded');

  const live = `${service.address}/local/live`;
  // The event for the other channel is sent first. If it were delivered, it would be the third
  // frame in place of the expected one.
  await request.post(live, { data: { channel: 'another', event_type: 'invitation' } });
  await request.post(live, { data: { channel: 'mine', event_type: 'new-message', user_id: 2 } });
  await expect.poll(() => frames.length).toBe(3);
  // The data is JSON text inside the JSON frame, so it's parsed a second time.
  const { event, channel, data } = JSON.parse(frames[2]);
  expect([event, channel, JSON.parse(data)]).toEqual([
    'app_event',
    'mine',
    { event_type: 'new-message', user_id: 2 },
  ]);

  await request.post(`${service.address}/local/drop-live`);
  await closed;
});
