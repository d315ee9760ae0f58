/*
 * Checks how the hours of a factory are recorded, corrected, verified and synchronised, through
 * signed requests for one box. Records of a machine are paired into jobs, and jobs can be changed
 * or deleted until they are synchronised. jobsOf reads the jobs of a person on the last worked
 * day, and change rewrites one of them. The tests rely on fixed counts and on the order of their
 * steps, since many requests alter the data that the next one reads.
 */
import type {
  MorvikJobInfo,
  MorvikJobs,
  MorvikMachineDay,
  MorvikOnOffDay,
  MorvikOnOffPair,
  MorvikUserJob,
} from '../src/contract/morvik';
import { Caller, test } from './callers';
import { factoryDays } from './factory-days';
import { expect } from './fixtures';

const HALL = 102;
const EMPTY = 2702;
const DAY = factoryDays.lastWorked;
const ASSEMBLY_LINE = '17';
/**
 * Ids without the leading 1 that the requests for jobs put in front, as in 121. The request for
 * remaining hours takes them as they are.
 */
const [ELIA, PIERO] = ['21', '23'];
const refused = { error: expect.any(String) };

const jobsOf = (caller: Caller, uId: string): Promise<MorvikUserJob[]> =>
  caller.askMorvik(HALL, 'GET', `list/users/hours/1${uId}/${DAY}`);

/** Changes a job in the same way as its dialog. */
async function change(caller: Caller, id: string, changes: object): Promise<unknown> {
  // The job is read first because a change sends these fields together, not just the new ones.
  const { data }: MorvikJobInfo = await caller.askMorvik(HALL, 'GET', `job/${id}`);
  const { start_time, end_time, order_key, station_id, user_id, operation_id, checked, duration } = data;
  const known = { start_time, end_time, order_key, station_id, user_id, operation_id, duration };
  // The changes are spread last and so replace the known values.
  return caller.askMorvik(HALL, 'POST', `job/${id}`, {
    data: { ...known, checked: Number(checked), modified_by: 1, ...changes },
    extra: [],
  });
}

test("accepts only requests with a valid signature and token, for the app's own box", async ({
  signedIn,
  request,
}) => {
  const anna = await signedIn('anna');
  const [job, other] = await jobsOf(anna, ELIA);
  // Only signs the address; nothing is deleted until send uses it.
  const own = await anna.signedForMorvik('DELETE', `job/${job.id}`);
  const box = await anna.ask('POST', 'place/update', { action: 'get-this', objid: HALL });
  const [{ token }, otherApp] = box.extra_apps;
  // Sends an address exactly as given, so that the tests can alter it after it was signed.
  const send = async (address: string, Authorization = `Bearer ${token}`) =>
    request.delete(address, { headers: { Authorization, 'Accept-Language': 'en' } });

  // Another job, another environment, and an address cut off where the token begins.
  const forged = [
    own.replace(job.id, other.id),
    own.replace('env=local', 'env=other'),
    own.replace(/&token.*/, ''),
  ];
  for (const address of forged) {
    expect(await (await send(address)).json(), address).toEqual({
      error: 'The signature of this request is not valid. Reload the page.',
    });
  }
  // The signature is right here, but the token belongs to a different app of the same box.
  expect((await send(own, `Bearer ${otherApp.token}`)).status()).toBe(401);
  // Still three jobs, so no forged request deleted one. The next request is accepted even with a
  // parameter added at its end, and leaves two.
  expect(await jobsOf(anna, ELIA)).toHaveLength(3);
  expect(await (await send(`${own}&skip=yes`)).json()).toEqual({});
  expect(await jobsOf(anna, ELIA)).toHaveLength(2);
  // The job exists, but in another box, so its id alone must not open it.
  expect(await anna.askMorvik(EMPTY, 'GET', `job/${other.id}`)).toEqual(refused);
  expect(await anna.askMorvik(EMPTY, 'GET', `list/all/${DAY}/pagination`)).toMatchObject({ total: 0 });
});

test("a pair of records becomes one job, only once, and a job can't end before it begins", async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Asks again at each call, because the test compares the state of the pair before and after its
  // job.
  const group = async () => {
    const { items }: MorvikOnOffDay = await anna.askMorvik(
      HALL,
      'GET',
      `list/users/on-off/hours/${DAY}/per-machine`,
    );
    return items!.find(({ user_id }) => user_id === `1${PIERO}`)!;
  };
  const { on, off, onOff, raw, extra } = (await group()).data![0] as Required<MorvikOnOffPair>;
  const { order_key, station_id, station_name, user_id, user_name } = off;
  // Built from both records: the start comes from on, the end and the person from off, the
  // operation from the pair. The jobIds name the two records, and sending the same pair again is
  // refused.
  const job = {
    start_time: on.start_time_raw,
    end_time: off.start_time_raw,
    ...{ order_key, station_id, station_name, user_id, user_name },
    operation_id: onOff.operation_on_off,
    operation_name: onOff.operation_map_title,
    checked: 1,
    duration: raw,
    type: 'user',
    jobIds: [on.id, off.id],
    extra: extra.map(({ extra_info_id, value }) => ({ id: extra_info_id, value })),
  };
  expect(await anna.askMorvik(HALL, 'POST', 'alpha-job', job)).toEqual({});
  expect(await anna.askMorvik(HALL, 'POST', 'alpha-job', job)).toEqual(refused);
  expect(await group()).toMatchObject({ is_user_on_off_validated: true, data: [{ on_off_validate: true }] });

  const assembly = (await jobsOf(anna, PIERO)).find(
    ({ operation_name }) => operation_name === 'ASSEMBLAGGIO',
  )!;
  expect(await change(anna, assembly.id, { end_time: `${DAY} 06:00:00` })).toEqual(refused);
  await anna.askMorvik(HALL, 'DELETE', `job/${assembly.id}`);
  // Deleting the job frees its pair, which counts as not validated again.
  expect((await group()).data![0].on_off_validate).toBe(false);
});

test("jobs can't be changed after they were synchronised", async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const ask = (method: string, path: string, data?: object) => anna.askMorvik(HALL, method, path, data);
  // Verifying a machine's day also releases its operators' jobs for synchronisation. Other jobs wait for a permission.
  const machineDay = (): Promise<MorvikMachineDay> =>
    ask('GET', `list/machines/${ASSEMBLY_LINE}/hours/${DAY}`);
  // The jobs come in groups, and verifying the day takes the ids of all of them in one flat list.
  const ids = (await machineDay()).jobs!.flatMap(({ data }) => data.data.map(({ id }) => id));
  expect(await ask('POST', `verify/all/machine/hours/1/${DAY}`, { data: ids })).toEqual({});
  await ask('POST', `update/all/1/1/${DAY}`);
  const [youssef, gloria] = ['25', '26'];
  // Only youssef gets the permission. Gloria doesn't, which makes her the counterexample below.
  await ask('POST', `gamma/allow-synch/users/1${youssef}/${DAY}/1`, {});
  await ask('POST', 'manual-synch/synch-view', {});
  // Only the time of the request is known at this point, so the synchronisation has not finished
  // yet.
  expect(await ask('GET', 'manual-synch/synch-view')).toEqual({ requested_on: expect.any(String) });

  const [job] = await jobsOf(anna, ELIA);
  expect(await change(anna, job.id, { order_key: '800417' })).toEqual(refused);
  const synched = async (uId: string) =>
    (await jobsOf(anna, uId)).map(({ synch_gamma_env }) => synch_gamma_env);
  // The synchronisation runs in the background, so the jobs are read repeatedly until none has an
  // empty value, for 15 seconds at most.
  await expect.poll(() => synched(youssef), { timeout: 15_000 }).not.toContain('');
  expect(await synched(gloria)).not.toContain('YES');
  expect(await synched(ELIA)).not.toContain('');
  expect(await ask('GET', 'manual-synch/synch-view')).toHaveProperty('synched_on');
  expect(await ask('DELETE', `job/${job.id}`)).toEqual(refused);
  // After the synchronisation the permission can't be withdrawn any more.
  expect(await ask('DELETE', `gamma/dis-allow-synch/users/1${youssef}/${DAY}/1`)).toEqual(refused);
  expect(await machineDay()).toMatchObject({ needValidation: false, errorOperation: false });
});

test('confirms remaining hours, and counts a night shift correctly when the clocks change', async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // The 31,800 seconds worked are 8:50 hours. In the accepted case 2400 seconds come back as
  // 0:40:00, and the working duration is the required 9:00, not the time worked.
  const confirm = (required_duration: string, remaining_duration: number) =>
    anna.askMorvik(HALL, 'POST', 'verify/all/remaining/hours', {
      ...{ user_id: ELIA, month_date: DAY, validated_by: 1, worked_duration: 31_800 },
      ...{ required_duration, remaining_duration },
    });
  expect(await confirm('8:00', -1200)).toEqual(refused);
  expect(await confirm('9:00', 2400)).toMatchObject({
    remaining_duration: '0:40:00',
    workingDuration: '9:00:00',
  });

  const night: MorvikJobs = await anna.askMorvik(HALL, 'GET', `list/user/${factoryDays.clocksChanged}`);
  const watch = night.data!.find(({ start_time }) => start_time.endsWith('22:00:00'))!;
  const isSpring = factoryDays.clocksChanged.slice(5, 7) === '03';
  // From 22:00 to 05:40 the clock shows 7:40 hours. In March an hour is skipped, which leaves 6:40
  // or 24,000 seconds; otherwise an hour occurs twice, which gives 8:40 or 31,200 seconds.
  expect(watch).toMatchObject({ duration: (isSpring ? 6 : 8) * 3600 + 2400 });
  expect(watch.end_time).toMatch(/05:40:00$/);
});

test('a busy day is returned in pages, or completely if filtered by status', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // Both lists are asked for page 3 with 30 rows, but only the first one may obey.
  const list = (status: string): Promise<MorvikJobs> =>
    anna.askMorvik(HALL, 'GET', `list/${status}?page=3&per_page=30`);
  const [all, users] = [
    await list(`all/${factoryDays.busy}/pagination`),
    await list(`user/${factoryDays.busy}`),
  ];
  expect([all.total, all.data!.length]).toEqual([2000, 30]);
  expect(users.total).toBeGreaterThan(1900);
  // As many rows as the total, although a page was requested.
  expect(users.data).toHaveLength(users.total!);
  expect(await list(`all/${factoryDays.sunday}/pagination`)).toMatchObject({ total: 0, allChecked: 0 });
});
