/*
 * Creates courses, seller groups and seller profiles through the service, then reads them back,
 * often as another user, to see what was stored and who may change it. `offer` posts a course with
 * valid defaults, so that a test names only what differs, and `below` shows which contexts exist
 * as a result. Within a test the steps build on each other: rights are removed and restored, and
 * profiles are created before they are changed, so their order matters.
 */
import type { ContextRow } from '../src/contract/boxes';
import type { CourseForm, ProductSetting } from '../src/contract/store';
import { Caller, test } from './callers';
import { expect } from './fixtures';
import { Uploads } from './uploads';

const SCHOOL = 27;
const LESSONS = 2701;
const MASTERS = 521;
const refused = { error: expect.any(String) };

type Course = Omit<Partial<CourseForm['product']>, 'title'> & { title?: string };

/**
 * Fields in `given` replace the defaults, but the title is filed under "it" whatever the default
 * language is. That is why a course with `default_language: 'en'` has no title in its own language
 * and is refused.
 */
function offer(caller: Caller, { title = 'Intaglio', ...given }: Course, acceptedRule = 'yes') {
  const product = {
    default_language: 'it',
    title: { it: title },
    category_id: 1,
    context_id: SCHOOL,
    ...given,
  };
  return caller.ask('POST', 'store/product/type/configurable', { product, acceptedRule });
}

/**
 * Maps the name of each listed context to its id. Two contexts of the same name would collapse
 * into one entry.
 */
async function below(caller: Caller, objid: number): Promise<Record<string, number>> {
  const { data } = await caller.ask('GET', `context?objid=${objid}&in_all_child=no`);
  return Object.fromEntries((data as ContextRow[]).map(({ name, id }) => [name, id]));
}

test('a new course gets its own context, next to those of other courses', async ({ signedIn }) => {
  const [anna, carla] = [await signedIn('anna'), await signedIn('carla')];
  const [first, second] = [await offer(anna, {}), await offer(anna, { title: 'Doratura' })];
  const event = await offer(anna, { title: 'Porte aperte', category_id: 2 });
  // The category decides where a course goes: 1 leads to "Corsi", 2 to "Eventi". Carla reads the
  // contexts that Anna's courses have created.
  const { Corsi, Eventi } = await below(carla, SCHOOL);
  expect(await below(carla, Corsi)).toEqual({ Intaglio: first.context_id, Doratura: second.context_id });
  expect(await below(carla, Eventi)).toEqual({ 'Porte aperte': event.context_id });

  // Creating another course from within "Corsi" must not create a second context of this name.
  const third = await offer(anna, { title: 'Laccatura', context_id: Corsi });
  expect(await below(carla, Corsi)).toHaveProperty('Laccatura', third.context_id);
  // With "no" as the rule, the course stays in the context it was given, and nothing is created
  // below it.
  expect(await offer(anna, { context_id: LESSONS }, 'no')).toMatchObject({ context_id: LESSONS });
  expect(await below(carla, LESSONS)).toEqual({});
});

test('a course needs a seller of its box, and a title in its default language', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // Compared again at the end, to show that refused courses leave no new context behind.
  const before = await below(anna, SCHOOL);
  for (const wrong of [
    { provider_id: 53 },
    { title: ' ' },
    { default_language: 'en' as const },
    { category_id: 3 },
  ]) {
    expect(await offer(anna, wrong), JSON.stringify(wrong)).toEqual(refused);
  }
  expect(await below(anna, SCHOOL)).toEqual(before);
});

test('members of a group can offer courses as long as the group has the right', async ({ signedIn }) => {
  const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
  const path = `courses/setting/context/${SCHOOL}`;
  const turn = (caller: Caller, action: string, group_id = MASTERS) =>
    caller.ask('PUT', path, { action, group_id, context_id: SCHOOL });
  // Asks for Bruno's right afresh on each call, since the steps below switch it off and on.
  const mayOffer = async () =>
    (await bruno.ask('POST', 'place/update', { action: 'get-this', objid: LESSONS })).isCourseAdmin;

  // Created while the group still has the right; the course and its context are used again after
  // the right is gone.
  const { id, context_id } = await offer(bruno, { provider_id: 51 });
  expect(await mayOffer()).toBe(true);
  expect(await turn(bruno, 'REMOVE')).not.toHaveProperty('error');
  expect(await mayOffer()).toBe(false);
  // Bruno could give up the right of the group, but cannot restore it, because that takes the
  // right he has just lost.
  expect(await turn(bruno, 'CREATE')).toEqual(refused);
  expect(await offer(bruno, { context_id })).toEqual(refused);
  // Losing the right stops new courses only: Bruno can still publish the one he made before.
  expect(await bruno.ask('PUT', `store/product/type/configurable/id/${id}/publish`)).toEqual({ id });

  await turn(anna, 'CREATE');
  expect(await offer(bruno, { context_id })).not.toHaveProperty('error');
  const settings: ProductSetting[] = await anna.ask('GET', path);
  // The entry with category "0" stays enabled: even Anna, who may restore the other group, cannot
  // remove it.
  const administrators = settings.find(({ category }) => category === '0')!;
  expect(administrators.isEnabled).toBe('1');
  expect(await turn(anna, 'REMOVE', administrators.groupId)).toEqual(refused);
});

test('a new seller can add details later, and sells only in their own boxes', async ({ signedIn }) => {
  const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
  const CONDOMINIUM = 3;
  const sellers = () => anna.ask('GET', `context/${CONDOMINIUM}/service-providers`);
  expect(await sellers()).toEqual([]);
  const firm = {
    type: 'ORGANIZATION',
    title: 'Marchetti GmbH',
    org_vat: 'DE123456789',
    birth_city: 'Bergamo',
  };
  const { id, info } = await bruno.ask('POST', 'service-provider', { provider_data: firm });
  expect(info).toBe('Profilo creato.');
  expect(await sellers()).toMatchObject([{ id, title: 'Marchetti GmbH', status: 'PENDING' }]);

  const path = `service-provider/${id}`;
  const stored = await bruno.ask('GET', path);
  expect(stored).toMatchObject({ org_vat: 'DE123456789', rep_birth_date: '' });
  // `birth_city` was sent with an organization and is dropped, whereas `rep_birth_date`, which was
  // not sent, comes back as an empty text.
  expect(stored).not.toHaveProperty('birth_city');
  const change = (caller: Caller, rep_birth_date: string) =>
    caller.ask('PUT', path, { provider_data: { ...stored, rep_birth_date } });
  // A moment at 22:00 UTC falls on different days in different time zones, so it is refused.
  // Midnight UTC is accepted below and cut to its date.
  expect(await change(bruno, '1976-05-01T22:00:00.000Z')).toEqual(refused);
  // The day itself is valid here, so the refusal is due to Anna not being the owner.
  expect(await change(anna, '1976-05-02')).toEqual(refused);
  for (const day of ['1976-05-02', '1976-05-02T00:00:00.000Z']) {
    expect(await change(bruno, day)).not.toHaveProperty('error');
    expect(await bruno.ask('GET', path)).toEqual({ ...stored, rep_birth_date: '1976-05-02' });
  }
});

test('stores the scan of a document by its key or signed URL, readable by its owner only', async ({
  signedIn,
  service,
  request,
}) => {
  const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
  const [uploads, others] = [
    await Uploads.of(bruno, service.address),
    await Uploads.of(anna, service.address),
  ];
  // Fetches the document with a plain request, passing the joined token as a parameter, and
  // returns the body as text to compare with the uploaded content.
  const scanOf = async ({ user }: Caller, id: number) => {
    const Authentication = user.authToken.join(',');
    const address = `${service.address}/server/web/service-provider/${id}/document`;
    return (await request.get(address, { params: { Authentication } })).text();
  };
  const person = { type: 'PERSONAL', title: 'Bruno Marchetti' };
  const create = (scan: object) =>
    bruno.ask('POST', 'service-provider', { provider_data: { ...person, ...scan } });

  const { file_key: filekey, filename } = await uploads.upload('carta 1.png', 'fronte', 'image/png');
  // The key takes precedence: the foreign address sent with it does not stop the scan from being
  // stored.
  const { id } = await create({ filekey, filename, id_url: 'https://elsewhere.example/run-out' });
  const bySignature = await create({ id_url: await uploads.readAddress(filekey) });
  // A second upload under the same file name must not replace the content that the two profiles
  // already refer to.
  await uploads.upload('carta 1.png', 'retro', 'image/png');
  expect(await scanOf(bruno, id)).toBe('fronte');
  expect(await scanOf(bruno, bySignature.id)).toBe('fronte');
  expect(await scanOf(anna, id)).toContain('error');

  // Sending back the loaded fields keeps the scan; only an empty `id_url` removes it.
  const change = async (changes: object) => {
    const provider_data = { ...(await bruno.ask('GET', `service-provider/${id}`)), ...changes };
    return bruno.ask('PUT', `service-provider/${id}`, { provider_data });
  };
  expect(await change({ city: 'Bergamo' })).toEqual({ info: 'Profilo aggiornato.' });
  expect(await scanOf(bruno, id)).toBe('fronte');

  // Bruno can use neither Anna's signed address, nor an address outside the service, nor Anna's
  // key.
  const { file_key } = await others.upload('altra.png', 'di Anna', 'image/png');
  for (const id_url of [await others.readAddress(file_key), 'https://elsewhere.example/altra.png']) {
    expect(await change({ id_url })).toEqual(refused);
  }
  expect(await change({ filekey: file_key, filename: 'altra.png' })).toEqual(refused);
  await change({ id_url: '' });
  // The city from the earlier change is still there, so removing the scan leaves the other fields
  // alone.
  expect(await bruno.ask('GET', `service-provider/${id}`)).toMatchObject({ id_url: '', city: 'Bergamo' });
});
