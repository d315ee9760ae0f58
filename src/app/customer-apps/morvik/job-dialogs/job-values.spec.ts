/*
 * Checks how a stored job becomes form values, how a picked time or another user's save alters
 * them, and what is sent in the end. The cases build on `known`, override its defaults and pass
 * the result through `valuesOf`. Stored times are clock times, while form values are UTC instants,
 * so expected hours are one lower in winter and two in summer. Tables of name, result and
 * expectation become one test for each row.
 */
import type { MorvikJob, MorvikJobInfo } from '../../../../contract/morvik';
import type { ConflictError } from '../../../core/merge-changes';
import {
  JobValues,
  extraList,
  jobRecord,
  mergeJobChanges,
  valuesOf,
  withTime,
  writableExtras,
} from './job-values';

/** Returns an existing job. `extra` contains its additional details by id: the value, and whether it can be edited. */
const known = (
  data: Partial<MorvikJob> = {},
  extra: Record<number, [value: number | string, extraInfoExist: 0 | 1]> = {},
): MorvikJobInfo => ({
  data: {
    start_time: '2026-03-05 08:00:12',
    end_time: '2026-03-05 12:00:47',
    duration: 14_435,
    order_key: '800417',
    station_id: '11',
    user_id: '125',
    operation_id: '66',
    checked: '0',
    type: 'user',
    ...data,
  } as MorvikJob,
  extraInfo: Object.entries(extra).map(([extra_info_id, [value, extraInfoExist]]) => ({
    extra_info_id,
    value,
    extraInfoExist,
  })),
});

it('sends unchanged values as received, across midnight and clock changes, in the order that is signed', () => {
  // Each shift runs from 22:00 to 06:00 on the clock. The night in March loses an hour, which
  // leaves 7 hours or 25,200 seconds, and the one in October gains an hour, which makes 32,400.
  // `jobRecord` passes the stored duration on without calculating it.
  for (const [start_time, end_time, duration, instants] of [
    [
      '2026-03-05 22:00:12',
      '2026-03-06 06:00:47',
      28_835,
      ['2026-03-05T21:00:12.000Z', '2026-03-06T05:00:47.000Z'],
    ],
    [
      '2026-03-28 22:00:00',
      '2026-03-29 06:00:00',
      25_200,
      ['2026-03-28T21:00:00.000Z', '2026-03-29T04:00:00.000Z'],
    ],
    [
      '2026-10-24 22:00:00',
      '2026-10-25 06:00:00',
      32_400,
      ['2026-10-24T20:00:00.000Z', '2026-10-25T05:00:00.000Z'],
    ],
  ] as const) {
    const values = valuesOf(known({ start_time, end_time, duration, checked: '1' }));
    // Compares text, since `toEqual` ignores the order of keys.
    expect(JSON.stringify(jobRecord({ ...values, order_key: '800418' }, 7, 'user'))).toBe(
      `{"start_time":"${instants[0]}","end_time":"${instants[1]}","order_key":"800418","station_id":"11",` +
        `"user_id":"125","operation_id":"66","checked":1,"modified_by":7,"duration":${duration},"type":"user"}`,
    );
  }
});

describe('picking a time', () => {
  // Months count from 0, so the default day is 5 March. The dates use the zone of the test
  // process, which must be an hour ahead of UTC in winter and two from 29 March for the expected
  // times to hold.
  const at = (hour: number, minute = 0, day = 5, month = 2) => new Date(2026, month, day, hour, minute);
  const shift = valuesOf(known());
  const moment = valuesOf(known({ end_time: '2026-03-05 08:00:12', duration: 0 }));
  const picked = (
    values: JobValues,
    ...[name, time, isMoment = false]: [name: 'start_time' | 'end_time', time?: Date, isMoment?: boolean]
  ) => {
    // `withTime` leaves out the duration for an empty end or a single time, so spreading its
    // result over the values keeps the old 14435.
    const { start_time, end_time, duration } = {
      ...values,
      ...withTime(values, values, name, time, isMoment),
    };
    return [start_time.slice(11, 19), end_time.slice(11, 19), duration];
  };

  // From 07:00:12 to 12:00:00 it is 5 hours less 12 seconds, 17988. An end picked at 08:00 is
  // 07:00:00 UTC, before the start but in the same minute, so it becomes 07:00:12. An end in an
  // earlier minute stays as picked, and only the duration is cut off at 0.
  for (const [name, told, expected] of [
    ['updates the duration', picked(shift, 'end_time', at(13)), ['07:00:12', '12:00:00', '17988']],
    [
      'restores the seconds if the minute is unchanged',
      picked(shift, 'end_time', at(12)),
      ['07:00:12', '11:00:47', '14435'],
    ],
    [
      'sets the duration to 0 if the end is before the start',
      picked(shift, 'end_time', at(7)),
      ['07:00:12', '06:00:00', '0'],
    ],
    [
      'accepts the minute of the start as the end',
      picked(shift, 'end_time', at(8)),
      ['07:00:12', '07:00:12', '0'],
    ],
    ['keeps the duration while the end is empty', picked(shift, 'end_time'), ['07:00:12', '', '14435']],
    [
      'calculates the duration across a clock change',
      picked(valuesOf(known({ start_time: '2026-03-28 22:00:00' })), 'end_time', at(6, 0, 29)),
      ['21:00:00', '04:00:00', '25200'],
    ],
    [
      'sets both start and end of a job with a single time',
      picked(shift, 'start_time', at(9), true),
      ['08:00:00', '08:00:00', '14435'],
    ],
    [
      'moves an end that was equal to the start',
      picked(moment, 'start_time', at(9)),
      ['08:00:00', '08:00:00', '0'],
    ],
    [
      'separates an end that was equal to the start',
      picked(moment, 'end_time', at(9)),
      ['07:00:12', '08:00:00', '3588'],
    ],
  ] as const) {
    it(name, () => expect(told).toEqual(expected));
  }

  it('calculates the duration from a start that another user has changed', () => {
    const after = { ...shift, ...withTime(shift, shift, 'end_time', at(13), false) };
    // Only the start has moved here, to 06:00:12 UTC. The duration is still 14435 and so doesn't
    // count as typed. The merged job lasts until 12:00:00, which is 6 hours less 12 seconds,
    // 21588.
    const now = valuesOf(known({ start_time: '2026-03-05 07:00:12', order_key: '800418' }));
    expect(mergeJobChanges(shift, after, now)).toMatchObject({ duration: '21588', order_key: '800418' });
    // A duration that the user has typed is kept. It may leave out the break, for example.
    expect(mergeJobChanges(shift, { ...after, duration: '900' }, now)).toMatchObject({ duration: '900' });
  });
});

describe('changes by two users', () => {
  const job = (start: string, end: string, total = '12', good = '7') => {
    const [start_time, end_time] = [start, end].map((hour) => `2026-03-05 ${hour}:00`);
    const duration = (Date.parse(end_time) - Date.parse(start_time)) / 1000;
    return valuesOf(known({ start_time, end_time, duration }, { 1: [total, 1], 6: [good, 1] }));
  };
  const before = job('08:00', '10:00');
  const joined = (after: JobValues, now: JobValues) => {
    try {
      return mergeJobChanges(before, after, now);
    } catch (failure) {
      // An error without `conflicts` fails here, so it can't pass for an expected conflict.
      return (failure as ConflictError).conflicts.map(({ path }) => path.join());
    }
  };

  // In the first row the merged job lasts 20 minutes, so its duration must be recalculated as
  // 1200, which neither user had. In the third, start and end would both be 08:40, and the start
  // must be strictly earlier. In the last, 10 good pieces would face a total of 8.
  for (const [name, after, now, expected] of [
    [
      'are joined',
      job('08:40', '10:00', '14'),
      job('08:00', '09:00', '12', '9'),
      job('08:40', '09:00', '14', '9'),
    ],
    [
      'are asked about if the job would end before it starts',
      job('08:40', '10:00'),
      job('08:00', '08:30'),
      ['start_time', 'end_time'],
    ],
    [
      'are asked about if no time would be left',
      job('08:00', '08:40'),
      job('08:40', '10:00'),
      ['start_time', 'end_time'],
    ],
    [
      'are asked about if more pieces would be good than there are',
      job('08:00', '10:00', '8'),
      job('08:00', '10:00', '12', '10'),
      ['total', 'good'],
    ],
  ] as const) {
    it(name, () => expect(joined(after, now)).toEqual(expected));
  }

  it('stay as they are in a job that takes no time', () => {
    // Equal times fail the check of the pair, but this user has changed neither of them, so there
    // is nothing to ask. The duration stays 0, since it is recalculated only if the user has moved
    // a time.
    const moment = job('08:00', '08:00');
    expect(mergeJobChanges(before, { ...before, order_key: '800418' }, moment)).toEqual({
      ...moment,
      order_key: '800418',
    });
  });

  it('are no question if both set the same time of a machine, whose job has no end of its own', () => {
    const at = (hour: string) => valuesOf(known({ start_time: `2026-03-05 ${hour}:00`, end_time: '' }));
    const { start_time } = at('09:00');
    // The merged times are exactly those of this user, so the pair isn't mixed and its check is
    // skipped, although the start isn't before the end.
    const after = { ...at('08:00'), start_time, end_time: start_time };
    expect(mergeJobChanges(at('08:00'), after, at('09:00'))).toEqual(after);
  });
});

describe('additional entries', () => {
  const pieces = (total: string, good: string, bad: string, isOpen: 0 | 1 = 1) =>
    known({}, { 1: [total, 1], 6: [good, 1], 7: [bad, isOpen] });
  const classes = (isOpen: Record<4 | 8 | 9 | 10, 0 | 1>) =>
    known({}, { 4: ['K1', isOpen[4]], 8: [3, isOpen[8]], 9: [0, isOpen[9]], 10: ['', isOpen[10]] });
  // `values` stands for what the user has edited since loading. Nested class entries are flattened
  // to text such as "9: 0".
  const told = (info: MorvikJobInfo, values: Partial<JobValues> = {}, countsBad = false) =>
    extraList({ ...valuesOf(info), ...values }, info, countsBad).map(({ extra_info_id, value, data }) =>
      data
        ? [extra_info_id, value, ...data.map((each) => `${each.extra_info_id}: ${each.value}`)]
        : [extra_info_id, value],
    );

  // The order of the entries is compared too. Zero and empty differ: a stored 0 in a class is
  // sent, an empty one that was never filled is left out, and an emptied comment is sent as an
  // empty text. Bad pieces are recalculated only if total and good are both filled, so 10 and 7
  // replace a stored 9 with 3.
  for (const [name, list, expected] of [
    [
      'bad pieces are the total without the good ones',
      told(pieces('10', '7', '9')),
      [
        [1, 10],
        [6, 7],
        [7, 3],
      ],
    ],
    [
      'no good pieces out of ten are ten bad ones',
      told(pieces('10', '8', '2'), { good: '0' }),
      [
        [1, 10],
        [6, 0],
        [7, 10],
      ],
    ],
    [
      'missing bad pieces are not calculated in the list of jobs',
      told(pieces('10', '7', '')),
      [
        [1, 10],
        [6, 7],
      ],
    ],
    [
      'missing bad pieces are calculated elsewhere',
      told(pieces('10', '7', '', 0), {}, true),
      [
        [1, 10],
        [6, 7],
        [7, 3],
      ],
    ],
    ['bad pieces without a total are kept', told(pieces('', '', '2')), [[7, 2]]],
    ['no quality check', told(known({}, { 2: ['', 1] })), []],
    ['a failed quality check', told(known({}, { 2: ['', 1] }), { quality: '0' }), [[2, 0]]],
    ['a quality check that was reset', told(known({}, { 2: [1, 1] }), { quality: '-1' }), [[2, -1]]],
    ['a deleted comment', told(known({}, { 3: ['007', 1] }), { comment: '' }), [[3, '']]],
    ['only the classes that can be written', told(classes({ 4: 1, 8: 0, 9: 1, 10: 1 })), [[4, 'K1', '9: 0']]],
    ['no class without its barcode', told(classes({ 4: 0, 8: 1, 9: 1, 10: 1 })), []],
    ['material that is used up', told(known({}, { 11: [4, 1] }), { remaining: '0' }), [[11, 0]]],
    ['entries that cannot be written', told(known({}, { 6: [4, 0], 11: [4, 0] })), []],
  ] as const) {
    it(name, () => expect(list).toEqual(expected));
  }

  it("doesn't take a number in another form for a change", () => {
    const [before, now] = [valuesOf(pieces('12', '7', '')), valuesOf(pieces('12.00', '07', ''))];
    // Both fields differ as text from what the other side has, "12" from "12.00" and "7" from
    // "07", so comparing plain strings would see changes by two users.
    const after = { ...before, total: '14', good: '9' };
    expect(mergeJobChanges(before, after, now)).toEqual(after);
  });

  it('offers a class only where it can be saved', () => {
    expect([...writableExtras(classes({ 4: 1, 8: 0, 9: 1, 10: 0 }))]).toEqual(['classBarcode', 'classB']);
    // Without a writable barcode, even three writable classes are withheld.
    expect([...writableExtras(classes({ 4: 0, 8: 1, 9: 1, 10: 1 }))]).toEqual([]);
  });
});
