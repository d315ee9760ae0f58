/*
 * Checks the three-way merge of a user's edits with what somebody else has saved meanwhile, and
 * the looser comparison that recognizes an item as the one just written. Most cases pass the state
 * before the edit, the state after it and the latest state from the service. They expect either
 * the merged values or the list of conflicts, which a helper turns into a plain return value so
 * that both outcomes fit one assertion.
 */
import { ConflictError, isAsWritten, mergeChanges, mergeMembers } from './merge-changes';
import { plainNumber } from './typed-values';

/**
 * Makes one member per letter, so "abc" stands for three members with the ids a, b and c.
 */
const list = (ids: string) => [...ids].map((id) => ({ id }));

it.each([
  { what: 'another user has added a member', before: 'abc', after: 'abc', now: 'abcd', saved: 'abcd' },
  { what: 'both users have removed a member', before: 'abc', after: 'ab', now: 'bc', saved: 'b' },
  {
    what: 'both users have added members, one of them the same',
    before: 'a',
    after: 'axy',
    now: 'ayz',
    saved: 'ayzx',
  },
  {
    what: 'the same change is saved again after a lost answer',
    before: 'ab',
    after: 'bc',
    now: 'bc',
    saved: 'bc',
  },
  { what: 'a member was only moved', before: 'abc', after: 'bca', now: 'abc', saved: 'abc' },
])('merges changes to a list with those of another user: $what', ({ before, after, now, saved }) => {
  // The order comes from the latest list, and own additions follow at the end. From "a", "axy" and
  // "ayz", the members a, y and z stay, then x is appended, as y is already there.
  expect(mergeMembers(list(before), list(after), list(now))).toEqual(list(saved));
});

const conflictsOf = (...values: [object, object, object, string[][]?, object?]): object => {
  try {
    return mergeChanges<object>(...(values as Parameters<typeof mergeChanges>));
  } catch (failure) {
    // An error of another kind has no `conflicts`, so the helper returns undefined and the
    // comparison fails.
    return (failure as ConflictError).conflicts;
  }
};

it.each([
  { what: 'both texts differ', after: 'Rovere', now: 'Faggio', isConflict: true },
  { what: 'both users have made the same change', after: 'Rovere', now: 'Rovere\r\n', isConflict: false },
  { what: 'the service has only trimmed the text', after: 'Rovere', now: 'Noce', isConflict: false },
  { what: 'only the other user has changed it', after: 'Noce ', now: 'Faggio', isConflict: false },
  { what: 'the other user has deleted the text', after: 'Rovere', now: null, isConflict: true },
])('refuses to replace what another user has written: $what', ({ after, now, isConflict }) => {
  // The old title ends with a space on purpose. "Noce" from the service equals it once trimmed, so
  // the user's text wins without a conflict. If the user has left the title alone, the service's
  // value is taken, whatever it is.
  expect(conflictsOf({ title: 'Noce ' }, { title: after }, { title: now })).toEqual(
    isConflict ? [{ path: ['title'], theirs: now }] : { title: after === 'Noce ' ? now : after },
  );
});

it('keeps what is known if the latest response leaves it out', () => {
  const before = { title: 'Noce', start: '8', end: '9', note: undefined };
  // The response lacks the title and the end, so both are filled in from `before`. The pair then
  // reads 8 and 9 as it did at first, and the user's new end of 10 is no conflict.
  expect(
    conflictsOf(before, { ...before, title: 'Rovere', end: '10' }, { start: '8' }, [['start', 'end']]),
  ).toEqual({
    ...before,
    title: 'Rovere',
    end: '10',
  });
  const texts = { it: { title: 'Noce', variant: 'Massello' } };
  expect(conflictsOf({ texts }, { texts }, { texts: { it: { title: 'Rovere' } } })).toEqual({
    texts: { it: { title: 'Rovere', variant: 'Massello' } },
  });
  // An unknown value that has become an empty text counts as untouched, so the other user's note
  // isn't replaced by nothing.
  expect(conflictsOf(before, { ...before, note: '' }, { note: 'Massello' })).toEqual({
    ...before,
    note: 'Massello',
  });
});

it('merges texts by language, and names only those that both users have changed', () => {
  const texts = (title: string, variant: string) => ({
    texts: { it: { title, variant }, en: { title: 'Oak' } },
  });
  const before = texts('Noce', '');
  expect(conflictsOf(before, texts('Rovere', ''), texts('Noce', 'Massello'))).toEqual(
    texts('Rovere', 'Massello'),
  );
  // Both users have written the same variant, which is no conflict. Only the title differs from
  // both the old and the own version, and its path leads through the language.
  expect(conflictsOf(before, texts('Rovere', 'Massello'), texts('Faggio', 'Massello'))).toEqual([
    { path: ['texts', 'it', 'title'], theirs: 'Faggio' },
  ]);
});

it('treats fields that only make sense together as one value', () => {
  const time = (hh: string, mm: string, barcode = '') => ({ hh, mm, barcode });
  const units = [['hh', 'mm']];
  // The user has changed only the minutes, yet both fields are reported: merging them singly would
  // give 6:15, a time that nobody has entered.
  expect(conflictsOf(time('8', '0'), time('8', '15'), time('6', '30'), units)).toEqual([
    { path: ['hh'], theirs: '6' },
    { path: ['mm'], theirs: '30' },
  ]);
  // The user hasn't touched the time, so the pair comes from the service as a whole, while the
  // barcode outside the unit is merged on its own.
  expect(conflictsOf(time('8', '0'), time('8', '0', '4711'), time('6', '30'), units)).toEqual(
    time('6', '30', '4711'),
  );
});

it('compares numbers by their value, and saves them as the user has typed them', () => {
  const [units, normalizers] = [[['hh', 'mm']], { price: plainNumber, hh: plainNumber, mm: plainNumber }];
  const [before, after] = [
    { price: '12', hh: '8', mm: '0' },
    { price: '13,0', hh: '8', mm: '15' },
  ];
  for (const now of [
    { price: '12,00', hh: '08', mm: '00' },
    { price: 13, hh: '08', mm: 15 },
  ]) {
    // In the first round, the service still has the old price in another form; in the second, it
    // already has the new one. Both times the result keeps "13,0" and "8" as typed, not their
    // normalized values.
    expect(conflictsOf(before, after, now, units, normalizers)).toEqual(after);
  }
  // The conflict also carries its normalizer, which a strict comparison would reject as an extra
  // property.
  expect(conflictsOf(before, after, { ...before, price: '14,00' }, units, normalizers)).toMatchObject([
    { path: ['price'], theirs: '14,00' },
  ]);
});

describe('an item counts as written by the user', () => {
  const written = {
    title: 'Noce ',
    price: '13',
    weight: '',
    groups: [{ id: 4 }],
    texts: { it: { title: 'Noce' } },
  };

  // Fields that the item lacks are skipped, but at least one must be left to compare, so an item
  // with nothing but an id doesn't count. An empty weight matches 0 but not 2, and groups are
  // compared by their ids alone.
  it.each<{ what: string; item: object; isOwn: boolean }>([
    { what: 'as it was sent', item: written, isOwn: true },
    {
      what: 'in another form, with fields of the service',
      item: {
        id: 8,
        title: 'NOCE',
        price: '13,00',
        weight: 0,
        groups: [{ id: 4, name: 'Tutti' }],
        texts: { languages: ['it'], it: { title: 'Noce', slug: 'noce' } },
      },
      isOwn: true,
    },
    { what: 'without the fields that a list leaves out', item: { title: 'Noce', texts: {} }, isOwn: true },
    { what: 'with another price', item: { ...written, price: 14 }, isOwn: false },
    { what: 'with a weight', item: { ...written, weight: 2 }, isOwn: false },
    { what: 'with another text', item: { ...written, texts: { it: { title: 'Noci' } } }, isOwn: false },
    { what: 'if nothing of it is known', item: { id: 8 }, isOwn: false },
  ])('$what: $isOwn', ({ item, isOwn }) => {
    expect(isAsWritten(item, written, { price: plainNumber })).toBe(isOwn);
  });
});
