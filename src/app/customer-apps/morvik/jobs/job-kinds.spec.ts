/*
 * Checks which jobs are locked, which can be edited and which kinds they show. Each row overrides
 * fields of an ordinary operator's job and is tested against all three functions.
 */
import type { MorvikJob } from '../../../../contract/morvik';
import { isEditable, isLocked, kindsOf } from './job-kinds';

describe('a job', () => {
  const plain = { type: 'user', operation_id: '12', synch_gamma_env: '', test: 0 } as MorvikJob;
  // The rows with 6999 and 7000 mark the limit: the first id is still unlocked, the second is
  // locked. Locked and editable vary independently, as the rows for a machine and for a test show.
  const cases: [string, Partial<MorvikJob>, { locked: boolean; editable: boolean; kinds: string[] }][] = [
    ['of an operator', {}, { locked: false, editable: true, kinds: ['LABEL_16'] }],
    ['of a machine', { type: 'machine' }, { locked: true, editable: true, kinds: ['LABEL_17'] }],
    ['of a robot', { type: 'pimsel' }, { locked: true, editable: false, kinds: ['ROBOT'] }],
    ['with an alarm', { operation_id: '82' }, { locked: true, editable: true, kinds: ['ALARM'] }],
    [
      'of a machine with an alarm',
      { type: 'machine', operation_id: '81' },
      { locked: true, editable: true, kinds: ['LABEL_17', 'ALARM'] },
    ],
    ['handed over', { synch_gamma_env: 'YES' }, { locked: true, editable: false, kinds: ['LABEL_16'] }],
    ['from a test', { test: 1 }, { locked: false, editable: false, kinds: ['LABEL_16'] }],
    [
      'of a locked operation',
      { operation_id: '7000' },
      { locked: true, editable: true, kinds: ['LABEL_16'] },
    ],
    ['below these', { operation_id: '6999' }, { locked: false, editable: true, kinds: ['LABEL_16'] }],
  ];

  it.each(cases)('%s', (_, changes, { locked, editable, kinds }) => {
    const job = { ...plain, ...changes };
    expect([isLocked(job), isEditable(job)]).toEqual([locked, editable]);
    // Compares only the last part of each text key: "MORVIK.PHRASE.LABEL_16" becomes "LABEL_16".
    expect(kindsOf(job).map(({ text }) => text.split('.').at(-1))).toEqual(kinds);
  });
});
