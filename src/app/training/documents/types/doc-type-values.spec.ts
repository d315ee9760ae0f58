/*
 * Checks how the values of the doc type form are turned into what is sent: `changesOf` compares
 * two sets of values and returns one entry for each changed field, while `docTypeOf` builds a
 * whole new doc type.
 */
import type { DocType } from '../../../../contract/training';
import { DocTypeValues, changesOf, docTypeOf, valuesOf } from './doc-type-values';

const firstIssue = { id: 3, title: 'Carrello', place_id: 5 };
const update = valuesOf({
  title: 'Carrello, rinnovo',
  type: 'AGGIORNAMENTO',
  expires_in: 5,
  required_by_law: 1,
  target_percentage: 0,
  parents: [firstIssue],
} as DocType);

// The form holds numbers as strings, so '0' has to arrive as 0 and must not be mistaken for an
// empty field.
it.each<{ what: string; written: Partial<DocTypeValues>; told: unknown[] }>([
  { what: 'nothing', written: {}, told: [] },
  {
    what: 'a number, and a title without its trailing space',
    written: { expires_in: '0', title: 'Gru ' },
    told: [
      { field: 'expires_in', value: { expires_in: 0 } },
      { field: 'title', value: { title: 'Gru' } },
    ],
  },
  {
    what: 'the target area of a doc type that had none',
    written: { target_area: 'SHOP' },
    told: [{ field: 'target_area', value: { target_area: 'SHOP' } }],
  },
  {
    what: 'the removed parents of an update',
    written: { parents: [] },
    told: [{ field: 'parents', value: [] }],
  },
  {
    what: 'no parents for a first issue, which hides them',
    written: { type: 'PRIMO CORSO', parents: [] },
    told: [{ field: 'type', value: { type: 'PRIMO CORSO' } }],
  },
])('sends only what the user has changed: $what', ({ written, told }) => {
  // Entries are compared in order, so `expires_in` must come before `title`.
  expect(changesOf(update, { ...update, ...written })).toEqual(told);
});

it('creates a doc type without the empty fields', () => {
  const values = { ...valuesOf(), title: ' Gru', type: 'PRIMO CORSO', expires_in: '0', required_by_law: '0' };
  // `parents` was filled in but is left out for a first issue. 'SHOP' isn't set in this test, so
  // it comes from the defaults of `valuesOf()`.
  expect(docTypeOf({ ...values, parents: [firstIssue] })).toEqual({
    title: 'Gru',
    type: 'PRIMO CORSO',
    expires_in: 0,
    required_by_law: 0,
    target_area: 'SHOP',
  });
});
