import { membersBesideOthers } from './beside-others';

const list = (ids: string) => [...ids].map((id) => ({ id }));

it.each([
  { what: 'somebody else has added one', before: 'abc', after: 'abc', now: 'abcd', saved: 'abcd' },
  { what: 'one was taken out here, another there', before: 'abc', after: 'ab', now: 'bc', saved: 'b' },
  { what: 'both have added, one of them the same', before: 'a', after: 'axy', now: 'ayz', saved: 'ayzx' },
  { what: 'it is saved again after a lost answer', before: 'ab', after: 'bc', now: 'bc', saved: 'bc' },
  { what: 'one was only moved', before: 'abc', after: 'bca', now: 'abc', saved: 'abc' },
])('changes to a list stand beside those of others: $what', ({ before, after, now, saved }) => {
  expect(membersBesideOthers(list(before), list(after), list(now))).toEqual(list(saved));
});
