/*
 * Checks the rules for locking, editing and icons against one table of jobs. Each row changes a
 * few fields of an ordinary operator's job and lists all three expected results, so a rule that
 * affects another one shows up in the same row.
 */
import type { MorvikJob } from '../../../contract/morvik';
import { isEditable, isLocked, kindsOf } from './job-rules';

describe('a job', () => {
  // Neither locked nor excluded from editing, so a different result in a row comes from the
  // changes in that row.
  const plain = { type: 'user', operation_id: '12', synch_gamma_env: '', test: 0 } as MorvikJob;
  const cases: [string, Partial<MorvikJob>, { locked: boolean; editable: boolean; kinds: string[] }][] = [
    ['of an operator', {}, { locked: false, editable: true, kinds: ['user'] }],
    ['of a machine', { type: 'machine' }, { locked: true, editable: true, kinds: ['machine'] }],
    ['of a robot', { type: 'pimsel' }, { locked: true, editable: false, kinds: ['pimsel'] }],
    ['with an alarm', { operation_id: '82' }, { locked: true, editable: true, kinds: ['alarm'] }],
    [
      'of a machine with an alarm',
      { type: 'machine', operation_id: '81' },
      { locked: true, editable: true, kinds: ['machine', 'alarm'] },
    ],
    [
      'known to the management system',
      { synch_gamma_env: 'YES' },
      { locked: true, editable: false, kinds: ['user'] },
    ],
    ['without the field for tests', { test: undefined }, { locked: false, editable: true, kinds: ['user'] }],
    ['from a test', { test: 1 }, { locked: false, editable: false, kinds: ['user'] }],
    ['of a locked operation', { operation_id: '7000' }, { locked: true, editable: true, kinds: ['user'] }],
    ['of an unknown type', { type: 'drone' as 'user' }, { locked: true, editable: true, kinds: [] }],
    [
      'of an operation just below the locked ones',
      { operation_id: '6999' },
      { locked: false, editable: true, kinds: ['user'] },
    ],
  ];

  it.each(cases)('%s', (_, changes, { locked, editable, kinds }) => {
    // An explicit `undefined` in a row replaces the value of `plain`: this is how the field for
    // tests goes missing.
    const job = { ...plain, ...changes };
    expect([isLocked(job), isEditable(job)]).toEqual([locked, editable]);
    // The order matters, too: the machine comes before its alarm.
    expect(kindsOf(job)).toEqual(kinds);
  });
});
