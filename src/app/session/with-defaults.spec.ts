/*
 * Checks the two steps that bring a response into its declared form. `inUsualForm` works by field
 * names alone and changes its argument in place, while `applyDefaults` goes by the type of each
 * default and returns new records. `toEqual` ignores fields that are `undefined`, so an emptied
 * field counts as a missing one.
 */
import { UsualForm, inUsualForm } from './usual-form';
import { applyDefaults, toDefinedFields, updated } from './with-defaults';

it('normalizes the flags and empty values of a response', () => {
  const rows = [
    { edit: '1', done: '0', total: 1, name: 'A' },
    { edit: 1, done: 0, total: 1, name: 'A', descr: null },
    { edit: true, done: false, total: 1, name: 'A', extra_apps: {} },
    { edit: 'YES', done: 'false', total: 1, name: 'A', end: '0000-00-00 00:00:00' },
  ];
  // `total` stays the number 1 because its name isn't in `FLAGS`, whereas 1, true and "YES" under
  // `edit` all become "1".
  expect(inUsualForm({ rows })).toEqual({ rows: rows.map(() => rows[0]) });
  // Here `active` is a number of people, not a flag.
  expect(inUsualForm({ total: 4, active: 1, people: [] })).toEqual({ total: 4, active: 1, people: [] });
});

it('turns a record into a list only if all keys are ids, and all values records', () => {
  const lists = {
    rows: { 7: { id: '7' }, 8: {}, 12: { id: '12' } },
    seats: { 1: 'A' },
    texts: { it: { id: 1 } },
  };
  // Row 8 is empty, so it becomes `undefined` and is left out; the ids "7" and "12" become
  // numbers.
  expect(inUsualForm(lists)).toEqual({ ...lists, rows: [{ id: 7 }, { id: 12 }] });
});

it('turns ids into numbers, except those that are texts, and accepts no other declaration', () => {
  type Declared<Reply extends UsualForm<Reply>> = Reply;
  const course: Declared<{ id: number; boxId: number; ref_id: string; author: string }> = inUsualForm({
    id: '7',
    boxId: '42',
    ref_id: '42',
    author: '42',
  }) as never;
  // `ref_id` ends in `_id` but is listed in `TEXT_IDS`, and `author` is no id name, so both keep
  // "42" as a text.
  expect(course).toEqual({ id: 7, boxId: 42, ref_id: '42', author: '42' });
  // @ts-expect-error -- A list with a text as `seat_id` would get numbers.
  const seats: Declared<{ seats: { seat_id: string }[] }> = { seats: [] };
  expect(seats).toBeDefined();
});

it('adds defaults for missing fields, also in nested lists, and keeps fields without a default', () => {
  interface Page {
    items: { title: string; count: number; isOpen: boolean; active: '0' | '1'; tags: { name: string }[] }[];
    total: number;
  }
  const defaults = {
    items: [{ title: '', count: 0, isOpen: false, active: '0', tags: [{ name: '' }] }],
    total: 0,
  } as const;
  const loose = {
    items: [
      { id: '7', count: '3', isOpen: '0', active: true, tags: [{}, { name: 5 }] },
      { title: false, count: 'YES', isOpen: 'true', active: 'YES' },
      {},
    ],
  };
  // `id` has no default and passes unchanged. In the second row, `false` counts as a missing
  // title, and "YES" becomes the count 1. Missing `tags` give an empty list, not a list with the
  // default row.
  expect(applyDefaults(loose as unknown as Page, defaults)).toEqual({
    items: [
      { id: '7', title: '', count: 3, isOpen: false, active: '1', tags: [{ name: '' }, { name: '5' }] },
      { title: '', count: 1, isOpen: true, active: '1', tags: [] },
      { title: '', count: 0, isOpen: false, active: '0', tags: [] },
    ],
    total: 0,
  });
  expect(applyDefaults(undefined as unknown as Page, defaults)).toEqual({ items: [], total: 0 });
  expect(applyDefaults({ items: {} } as unknown as Page, defaults).items).toEqual([]);
});

it('adds no default for a value or record that may be missing', () => {
  const record = () => ({ id: '' });
  const pair = { on: { id: 5 }, off: [], both: false } as object as {
    on?: { id: string };
    off?: { id: string };
    both?: { id: string };
    length?: number;
  };
  const defaults = { on: record, off: record, both: record, length: Number };
  // `[]` and `false` are no records, so `off` and `both` stay `undefined`. `Number` as a default
  // converts a value but supplies no 0 for the missing `length`.
  expect(applyDefaults(pair, defaults)).toEqual({ on: { id: '5' } });
});

it('removes undefined fields, so that they overwrite nothing', () => {
  const known = { title: 'A', employees: [1] };
  expect(updated(known, { title: 'B', employees: undefined })).toEqual({ title: 'B', employees: [1] });
  expect(toDefinedFields({ title: 'B', employees: undefined })).toEqual({ title: 'B' });
});
