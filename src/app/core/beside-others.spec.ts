/*
 * Checks how changes of two users are merged, first for lists of members, then for single text
 * fields. Each case gives the version before, the user's own and the latest one.
 */
import { Rewritten, besideOthers, membersBesideOthers } from './beside-others';

/**
 * Makes one member per character: 'ab' becomes `[{ id: 'a' }, { id: 'b' }]`.
 */
const list = (ids: string) => [...ids].map((id) => ({ id }));

// The order counts as well: 'ayz' keeps the order of the service, and the user's own 'x' follows,
// hence 'ayzx'.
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
  expect(membersBesideOthers(list(before), list(after), list(now))).toEqual(list(saved));
});

it.each([
  { what: 'both texts differ', after: 'Rovere', now: 'Faggio', isRewritten: true },
  { what: 'the text is short', name: 'title', after: 'Rovere', now: 'Faggio', isRewritten: false },
  { what: 'both users have made the same change', after: 'Rovere', now: 'Rovere\r\n', isRewritten: false },
  { what: 'the service has only trimmed the text', after: 'Rovere', now: 'Noce', isRewritten: false },
  { what: 'only the other user has changed it', after: 'Noce ', now: 'Faggio', isRewritten: false },
])(
  'refuses to replace a text of another user: $what',
  ({ name = 'description', after, now, isRewritten }) => {
    // A function, because `toThrow` has to make the call itself.
    const merge = () => besideOthers({ [name]: 'Noce ' }, { [name]: after }, { [name]: now });
    if (isRewritten) {
      expect(merge).toThrow(Rewritten);
    } else {
      // An unchanged text gives way to the latest one; otherwise the user's text wins.
      expect(merge()).toEqual({ [name]: after === 'Noce ' ? now : after });
    }
  },
);
