/*
 * Tests how a pair of "on" and "off" records is validated, and which pairs qualify for it. Each
 * test of `run` prepares the lists that successive lookups return and the outcome of `newJobInfo`,
 * then checks the result, the requests sent or the reloads broadcast. The first lookup of a run is
 * the check before sending; a later one finds out what became of a request without a response.
 */
import { TestBed } from '@angular/core/testing';

import type { MorvikOnOffPair, MorvikPairedRecord } from '../../../../contract/morvik';
import { MorvikEvents } from '../morvik-events';
import type { MorvikSrv } from '../morvik-srv';
import { PairValidation, canBecomeJob } from './pair-validation';

/**
 * Order, station and operation names are derived from the arguments, so an expected value reveals
 * which of the two records it was taken from.
 */
const record = (id: string, start_time_raw: string, station_id: string): MorvikPairedRecord => ({
  id,
  start_time_raw,
  order_key: `order of ${id}`,
  order_num: '',
  article: '',
  station_id,
  station_name: `station ${station_id}`,
  user_id: '125',
  user_name: 'Youssef',
  operation_name: `operation of ${id}`,
});

/**
 * The work crosses midnight: 22:00 to 06:00 is 8 hours, or 28,800 seconds in `raw`. The two
 * records have different stations, and one extra has the value 0, which must be sent as well.
 */
const open: Required<MorvikOnOffPair> = {
  on: record('1', '2026-03-05 22:00:00', '7'),
  off: record('2', '2026-03-06 06:00:00', '8'),
  onOff: { operation_on_off: 70, operation_map_title: 'ATTREZZAGGIO' },
  on_off_validate: false,
  raw: 28_800,
  duration: '8 h',
  extra: [
    { extra_info_id: '1', value: 10 },
    { extra_info_id: '6', value: 0 },
  ],
  good_pcs: 0,
};
const validated = { ...open, on_off_validate: true };
/**
 * Still has the key "1-2", so the lookup finds it, but its end differs from the one shown. `raw`
 * is 7 × 3,600 here, though only the entered values are compared, not `raw`.
 */
const corrected = { ...open, off: record('2', '2026-03-06 05:00:00', '8'), raw: 25_200 };
const refused = { error: 'Not now' };
/**
 * Has the same text as `refused`, so only `unanswered` tells the two apart.
 */
const lost = { error: 'Not now', unanswered: true };

/** Simulates a server. `lists` are its responses to successive lookups, of which the last one is repeated. */
function server(lists: MorvikOnOffPair[], newJobInfo = vi.fn().mockResolvedValue({})) {
  // `run` works with a copy of the service. Returning the same object makes its requests reach the
  // mock that the test inspects.
  const morvik = { copy: () => morvik, newJobInfo } as unknown as MorvikSrv;
  // With an empty `lists` the entry is `undefined`, which `filter` drops, so the lookup returns a
  // group without pairs.
  const lookUp = vi.fn(async () => [
    { data: [lists.length > 1 ? lists.shift()! : lists[0]].filter(Boolean) },
  ]);
  const reloads = vi.fn();
  // Subscribes before anything runs, so that no broadcast is missed.
  TestBed.inject(MorvikEvents).on('morvikMachineInfoChangedNeedReload').subscribe(reloads);
  const validation = TestBed.inject(PairValidation);
  const run = () => validation.run(open, morvik, lookUp as never);
  return { run, newJobInfo, reloads };
}

it('a pair becomes a job with the start of its "on" record and the data of its "off" record', async () => {
  const { run, newJobInfo } = server([open]);
  await run();
  // The order of the fields matters, since the request is signed.
  expect(JSON.stringify(newJobInfo.mock.calls)).toBe(
    JSON.stringify([
      [
        {
          start_time: '2026-03-05 22:00:00',
          end_time: '2026-03-06 06:00:00',
          order_key: 'order of 2',
          station_id: '8',
          station_name: 'station 8',
          user_id: '125',
          user_name: 'Youssef',
          operation_id: 70,
          operation_name: 'ATTREZZAGGIO',
          checked: 1,
          duration: 28_800,
          type: 'user',
          jobIds: ['1', '2'],
          extra: [
            { id: '1', value: 10 },
            { id: '6', value: 0 },
          ],
        },
      ],
    ]),
  );
});

// The result tells whether the pair is a job now, not whether this run has created it. That is why
// the pair validated elsewhere gives `true`.
it.each([
  { why: 'it was validated elsewhere', lists: [validated], isJob: true },
  { why: 'it was corrected elsewhere', lists: [corrected], isJob: false },
  { why: 'one of its records is gone', lists: [], isJob: false },
])('sends nothing and reloads all lists if $why', async ({ lists, isJob }) => {
  const { run, newJobInfo, reloads } = server(lists);
  expect(await run()).toBe(isJob);
  expect(newJobInfo).not.toHaveBeenCalled();
  expect(reloads).toHaveBeenCalledOnce();
});

it('validates a pair that the server has written in another way since', async () => {
  // `reverse` works in place, hence the copy: `open` is shared by all tests.
  const [{ on, off }, extra] = [open, [...open.extra].reverse().map((entry) => ({ ...entry, comment: '' }))];
  // 05:00 UTC counts as the same moment as the 06:00 in `open`, which is read as local time one
  // hour ahead of UTC. Times are compared as moments and extras by their id, so notation, order
  // and the added comment make no difference.
  const inOtherForm = { off: { ...off, start_time_raw: '2026-03-06T05:00:00Z' }, on, extra };
  const { run, newJobInfo } = server([{ ...open, ...inOtherForm }]);
  expect(await run()).toBe(true);
  expect(newJobInfo).toHaveBeenCalledOnce();
});

// Each run uses two lists: one before sending and one after the lost response. The first run sees
// `open` twice and fails before the broadcast; the second sees `open`, then `validated`, and
// succeeds. It can start anew because a failed run is removed from `underWay` too.
it('a lost response is a failure only if no job was created', async () => {
  const { run, reloads } = server([open, open, open, validated], vi.fn().mockRejectedValue(lost));
  await expect(run()).rejects.toBe(lost);
  expect(reloads).not.toHaveBeenCalled();
  expect(await run()).toBe(true);
  expect(reloads).toHaveBeenCalledOnce();
});

// The second list would turn the failure into a success if it were consulted, as after a lost
// response.
it('reports a refusal even if somebody else has validated the pair meanwhile', async () => {
  const { run } = server([open, validated], vi.fn().mockRejectedValue(refused));
  await expect(run()).rejects.toBe(refused);
});

// Both calls happen before the first one settles, so the second finds the promise stored under
// "1-2".
it('a second validation of the same pair joins the running one', async () => {
  const { run, newJobInfo } = server([open]);
  expect(await Promise.all([run(), run()])).toEqual([true, true]);
  expect(newJobInfo).toHaveBeenCalledOnce();
});

// Each rejected pair differs from `open` in a single field, so each condition is tested on its
// own. A missing `on` is not among them.
it.each([
  [open, true],
  [validated, false],
  [{ ...open, raw: undefined }, false],
  [{ ...open, off: undefined }, false],
  [{ ...open, onOff: undefined }, false],
])('accepts only complete pairs that were not validated yet', (pair, can) => {
  expect(canBecomeJob(pair)).toBe(can);
});
