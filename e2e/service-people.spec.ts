/*
 * Follows people into contexts and groups: by invitation, by signing up, from an imported sheet,
 * or put there by a manager. It also covers moving contexts, the bios and the list of people. The
 * helpers at the top send an invitation and read it from both sides, as the open ones of a box and
 * as those waiting for a user. An invitation's id links these views, and it is also what accepting
 * or withdrawing needs. Refusals come back as answers with an `error` field, so most tests check
 * the answer first and then read the state again.
 */
import type { Group } from '../src/contract/groups';
import type { ImportResult, ReceivedInvitation } from '../src/contract/invitations';
import { Caller, test } from './callers';
import { expect } from './fixtures';

/**
 * The address doubles as the name, so a proper name in a later answer must come from the service.
 */
const to = (...emails: string[]) => emails.map((email) => ({ email, name: email, image: false }));

/**
 * `groupid` is left open because the tests send both forms, a string such as `1500|1501` and an
 * array such as `[142]`.
 */
const invite = (caller: Caller, box: number, groupid: unknown, ...emails: string[]) =>
  caller.ask('POST', `context/${box}/invitations`, { groupid, to_mail: to(...emails) });

const openIn = async (caller: Caller, box: number): Promise<{ id: number; name: string }[]> =>
  (await caller.ask('GET', `context/${box}/invitations`)).invitations;

const waitingFor = (caller: Caller): Promise<ReceivedInvitation[]> =>
  caller.ask('GET', 'received-invitations');

test('an invited user is notified at once, accepts, and gets the path to the context', async ({
  signedIn,
}) => {
  const [anna, irene] = [await signedIn('anna'), await signedIn('irene')];
  // Both must be listening before the invitation is sent, or its events could be missed.
  const events = { anna: await anna.listen(), irene: await irene.listen() };
  const event = { event_type: 'invitation' };

  // A context on the third level of an Oxel to which Irene doesn't belong.
  const { id } = await invite(anna, 150, '1500|1501', 'irene@vontrel.example');
  // The inviter gets the event as well as the invited user. Polling is needed because events
  // arrive independently of the answer to the request.
  await expect.poll(() => [events.anna, events.irene]).toEqual([[event], [event]]);
  expect(await openIn(anna, 150)).toEqual([expect.objectContaining({ id, name: 'Irene Sala' })]);
  expect(await waitingFor(irene)).toContainEqual(
    expect.objectContaining({ id, group_name: 'Amministratori, Membri', place_name: 'Ferri Arredi' }),
  );

  // The second element of the answer lists what was joined, and the id of its first entry is the
  // place that is read next.
  const [, [joined]] = await irene.ask('POST', 'group/update', { action: 'accept', invid: id });
  const oxel = await irene.ask('POST', 'place/update', { action: 'get-this', objid: joined.id });
  // The rights are separate: the new member can't edit or write in the Oxel itself, but has `edit`
  // set to 1 in context 150 below.
  expect(oxel).toMatchObject({ name: 'Ferri Arredi', edit: '0', canWrite: false });
  const { data } = await irene.ask('GET', 'context?objid=1');
  // For this user 150 hangs directly below 1, and the path leaves out the contexts between them,
  // to which she wasn't invited.
  expect(data).toMatchObject([{ id: 150, edit: '1', parentid: 1, parentname: 'Ferri Arredi' }]);
  const path = await irene.ask('POST', 'context/update', { action: 'get-objroot', objid: 150 });
  expect(path).toMatchObject([{ id: 1 }, { id: 150 }]);
  expect(await openIn(anna, 150)).toEqual([]);
  // Once accepted, an invitation is no longer open and can't be withdrawn.
  const late = await anna.ask('POST', 'group/update', { action: 'delete-inv', tginv: id });
  expect(late).toHaveProperty('error');
});

test('refuses an invitation completely if any of its addresses or groups is invalid', async ({
  signedIn,
}) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const some = (count: number) => Array.from({ length: count }, (_, index) => `neu${index}@posta.example`);
  // Each row breaks one rule, and several mix a valid part with an invalid one, such as group 21
  // with 11, or a good address with one whose domain has no dot. `toEqual` also makes sure that
  // only the last row gets an `error_code`.
  for (const { caller, box, groups, emails, refusal } of [
    { caller: anna, box: 2, groups: '21', emails: some(16), refusal: {} },
    { caller: anna, box: 2, groups: '21', emails: [], refusal: {} },
    { caller: anna, box: 2, groups: '', emails: some(1), refusal: {} },
    { caller: anna, box: 2, groups: '21|11', emails: some(1), refusal: {} },
    { caller: anna, box: 2, groups: '21', emails: ['a@posta.example', 'b@posta'], refusal: {} },
    { caller: anna, box: 2, groups: '21', emails: ['bruno@vontrel.example'], refusal: {} },
    { caller: carla, box: 2, groups: '21', emails: some(1), refusal: {} },
    // Bruno manages the courses of this box, but is an ordinary member otherwise.
    { caller: bruno, box: 501, groups: '5010', emails: some(1), refusal: {} },
    { caller: anna, box: 14, groups: '141|142', emails: some(1), refusal: { error_code: 601 } },
  ]) {
    const before = await openIn(caller, box);
    const answer = await invite(caller, box, groups, ...emails);
    expect(answer).toEqual({ error: expect.any(String), ...refusal });
    // An unchanged list proves that the valid part of a mixed request wasn't carried out either.
    expect(await openIn(caller, box)).toEqual(before);
  }
  // Fifteen addresses are accepted where sixteen were refused above. The same user in the same box
  // now succeeds because the group is 5011 and not 5010.
  expect(await invite(bruno, 501, '5011', ...some(15))).not.toHaveProperty('error');
  expect(await openIn(bruno, 501)).toHaveLength(15);

  // Guests need no place in the plan, so the members can still write.
  expect(await invite(anna, 14, [142], 'irene@vontrel.example')).not.toHaveProperty('error');
  const irene = await signedIn('irene');
  const { id } = (await waitingFor(irene)).find(({ place_name }) => place_name === 'Trasloco ufficio')!;
  await irene.ask('POST', 'group/update', { action: 'accept', invid: id });
  await anna.write(14, 'Benvenuta!');
});

test('nobody can be invited twice into the same groups', async ({ signedIn }) => {
  const [anna, marta] = [await signedIn('anna'), await signedIn('marta')];
  const first = await invite(anna, 2, '21', 'lia@posta.example', 'marta@vontrel.example');
  expect(first).toMatchObject({ name: 'lia@posta.example', info: expect.stringContaining('marta@') });
  // Group 22 is new to this address while 21 isn't. The two spellings differ only in case, and the
  // answer has no `info` about a further address.
  const second = await invite(anna, 2, '21|22', 'LIA@posta.example', 'lia@posta.example');
  expect(second).not.toHaveProperty('info');
  // This repeats the groups of the request before, so there is nothing left to invite the address
  // to.
  expect(await invite(anna, 2, '21|22', 'lia@posta.example')).toHaveProperty('error');

  const takeBack = (caller: Caller) =>
    caller.ask('POST', 'group/update', { action: 'delete-inv', tginv: first.id });
  // The refused attempt has to come first, because after the successful one there is no invitation
  // left to take back.
  expect(await takeBack(marta)).toHaveProperty('error');
  expect(await takeBack(anna)).toEqual([[{ id: first.id }]]);
  expect((await openIn(anna, 2)).map(({ id }) => id)).not.toContain(first.id);
});

test('people without an account join by signing up, and find their other invitations', async ({
  request,
  main,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await invite(anna, 2, '21', 'lia@vontrel.example');
  await invite(anna, 110, '402', 'lia@vontrel.example');
  const consent = { terms_and_conditions: 1, privacy_policy: 1 };
  const data = {
    key1: 'demo',
    key2: 'lia@vontrel.example',
    name: 'Lia',
    surname: 'Rota',
    password: 'demo',
    consent,
  };
  // The request goes out without a caller, since this user can sign in only after it has
  // succeeded.
  expect(await (await request.post(`${main}signup-request`, { data })).json()).toEqual({});

  const lia = await signedIn('lia');
  // `toMatchObject` also compares the length of arrays, so signing up has led into this one place
  // and no other.
  expect(await lia.ask('POST', 'place/update', { action: 'list' })).toMatchObject([{ id: 2 }]);
  const oxel = await lia.ask('POST', 'place/update', { action: 'get-this', objid: 2 });
  expect(oxel).toMatchObject({ canWrite: true });
  // Signing up accepts only one of the two invitations. The one for context 110 keeps waiting for
  // an answer.
  expect(await waitingFor(lia)).toMatchObject([{ group_name: 'Cantiere' }]);
});

test("invites people from a sheet, and tells why others weren't invited", async ({ signedIn }) => {
  const [anna, davide] = [await signedIn('anna'), await signedIn('davide')];
  const file = 'import/invitation/1_2026011201';
  expect(await anna.ask('GET', file)).toHaveProperty('error');
  const { invitations: data } = await davide.ask('GET', file);
  expect(await davide.ask('GET', `saved/${file}`)).toEqual([]);
  // The rows go back just as they were read. A second attempt fails, so one sheet can't send its
  // invitations twice.
  expect(await davide.ask('POST', file, { data })).toEqual({});
  expect(await davide.ask('POST', file, { data })).toHaveProperty('error');

  const results: ImportResult[] = await davide.ask('GET', `saved/${file}`);
  // Only the presence of a comment is compared: the three invited people have none, and each of
  // the four others has a reason.
  expect(results.map(({ status, comment }) => [status, comment !== ''])).toEqual([
    ...Array(3).fill(['Invitato', false]),
    ...Array(4).fill(['Non invitato', true]),
  ]);
  const names = (await openIn(anna, 1)).map(({ name }) => name);
  // New invitations are appended, so the last three names are those from the sheet, in its order.
  expect(names.slice(-3)).toEqual(['Silvia Bertoli', 'Irene Sala', 'Tom Whitfield']);
});

test('a context can move only within its Oxel, and only down to the maximum depth', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // The path names the destination before the origin, the reverse of the parameters: `move(101,
  // 132)` asks for `admin/movecontext/132/101`.
  const move = (origin: number, destination: number) =>
    anna.ask('GET', `admin/movecontext/${destination}/${origin}`);
  const refused = { error: expect.any(String) };
  // A context can't move into its own subcontext, into another Oxel or into itself.
  expect([await move(110, 152), await move(110, 2), await move(110, 110)]).toEqual([
    refused,
    refused,
    refused,
  ]);

  // The key is spelled `sucess` in the service's answer, so correcting it here alone would break
  // the test.
  expect(await move(101, 132)).toEqual({ sucess: true });
  const { data } = await anna.ask('GET', 'context?objid=132');
  // `Level` is a string that counts from 0 at the Oxel, and `depth` is the number of levels below
  // the context. On the path 1, 102, 132, 101, 110, 150, context 101 is at level 3 and has two
  // levels under it.
  expect(data).toMatchObject([{ id: 101, Level: '3', depth: 2, parentname: 'Controllo qualità' }]);
  const path = await anna.ask('POST', 'context/update', { action: 'get-objroot', objid: 150 });
  expect(path.map(({ id, Level }: { id: number; Level: string }) => [id, Level])).toEqual(
    [1, 102, 132, 101, 110, 150].map((id, level) => [id, String(level)]),
  );
  // These moves build one long chain: 104, 102, 132, 101, 110, 150, 103. Context 106 goes into
  // 105, so 104 would end up one level deeper in 106 than in 105. That single level decides
  // between the refusal and the success below.
  for (const [origin, destination] of [
    [103, 150],
    [102, 104],
    [106, 105],
  ]) {
    expect(await move(origin, destination)).toEqual({ sucess: true });
  }
  // After these moves, six levels of contexts lie below 104.
  expect([await move(104, 106), await move(104, 105)]).toEqual([refused, { sucess: true }]);
});

test('returns a bio as plain text, or as escaped HTML with links', async ({ signedIn }) => {
  const [anna, carla] = [await signedIn('anna'), await signedIn('carla')];
  const bios = async (query: string) => {
    const { data, total } = await carla.ask('GET', `oxel/bio/jacopo-leone?${query}`);
    return [total, data[0].bio.bio];
  };
  // The sample joins the hard cases: a web address without a scheme and followed by a comma, a
  // link that runs into a quotation mark, and a tag with a script.
  const text = `1 < 2 & www.legno.example, o https://legno.example/?a=1&b="2". <img src=x onerror="alert()">`;
  const uid = 'jacopo-leone';
  await anna.ask('PUT', `oxel/bio/1/${uid}`, { user_oxel_title: 'Apprendista', bio: text });
  expect(await bios('')).toEqual([1, text]);
  expect(await bios('anchor_link=true')).toEqual([
    1,
    '1 &#60; 2 &#38; <a href="https://www.legno.example">www.legno.example</a>, o ' +
      '<a href="https://legno.example/?a=1&#38;b=">https://legno.example/?a=1&#38;b=</a>&#34;2&#34;. ' +
      '&#60;img src=x onerror=&#34;alert()&#34;&#62;',
  ]);
});

test('sorts people by any column, and searches and counts them across all pages', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // Pages count from 1: page 2 with three per page holds entries 4 to 6, and page 5 with two per
  // page holds entries 9 and 10. `total` counts the matches on all pages. Neither surname found
  // for `MA` contains these letters, so the search covers more than the surname.
  for (const { query, names, total } of [
    { query: 'sort=surname&order=asc&per_page=3', names: ['Barbieri', 'Bassi', 'Bennett'], total: 27 },
    {
      query: 'sort=surname&order=desc&per_page=3&page=2',
      names: ['Riva', 'Rinaldi', 'Pellegrini'],
      total: 27,
    },
    // Sorted as text, 11 would come before 2.
    { query: 'sort=id&order=asc&per_page=2&page=5', names: ['Fontana', 'Bassi'], total: 27 },
    { query: 'sort=surname&order=asc&per_page=2&open_search=MA', names: ['Barbieri', 'Haddad'], total: 6 },
  ]) {
    const { members, ...rest } = await anna.ask('GET', `context/1/people?${query}`);
    const found = members.map(({ surname }: { surname: string }) => surname);
    expect([found, rest], query).toEqual([names, { total }]);
  }
});

test('somebody who manages only the courses of a box puts people into contexts and groups of their own', async ({
  signedIn,
}) => {
  const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
  const [BOX, BRUNO, CARLA] = [501, 2, 3];
  const group = (action: string, fields: object) => bruno.ask('POST', 'group/update', { action, ...fields });
  const [{ id: context }] = await bruno.ask('POST', 'context/create', {
    parentid: BOX,
    name: 'Prove',
    sesscheck: BRUNO,
  });
  const [own] = await group('create', { objid: BOX, name: 'Turno A', category: '1' });
  const { groups } = await bruno.ask('GET', `context/${context}/groups`);
  const { groups: others } = await bruno.ask('GET', `context/${BOX}/groups`);
  // The two groups are the one just created in the box, found by its id, and the second group of
  // the new context.
  for (const { id, edit } of [others.find(({ id }: Group) => id === own.id), groups[1]]) {
    expect(edit).toBe('1');
    expect(await group('modify-gu', { group_id: id, member_list: [BRUNO, CARLA] })).not.toHaveProperty(
      'error',
    );
    // Another user reads the members, so the change is confirmed independently of the answer to
    // the one who made it.
    expect((await anna.ask('GET', `group/${id}/members`)).members).toHaveLength(2);
  }
  // The same request fails for a group that was in the box already, even though this user can see
  // it in the list.
  expect(await group('modify-gu', { group_id: others[0].id, member_list: [] })).toHaveProperty('error');
});
