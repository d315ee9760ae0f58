/*
 * Checks the shortened names and the role labels with tables of inputs, including a missing
 * surname and a missing first name.
 */
import { shortAuthor, shortName, userLevel } from './person-texts';

it.each([
  { name: 'Mario', surname: 'Rossi', short: 'Mario R.' },
  { name: 'Anna Maria', surname: 'De Luca', short: 'Anna Maria D.' },
  { name: 'Mario', surname: '', short: 'Mario' },
  { name: '', surname: 'Rossi', short: '' },
])('$name $surname is "$short" for short', ({ short, ...person }) => {
  expect(shortName(person)).toBe(short);
});

it.each([
  { author: 'Mario Rossi', short: 'Mario R' },
  { author: 'Mario', short: 'Mario' },
])('the author $author is "$short"', ({ author, short }) => {
  expect(shortAuthor(author)).toBe(short);
});

// Ownership outranks the role: 2 is "Owner" with the flag and "Guest" without it. The number 0 and
// the text "0" find the same level.
it.each([
  { role: 2, isOwner: true, level: 'Owner' },
  { role: 0, isOwner: false, level: 'Admin' },
  { role: '0', isOwner: false, level: 'Admin' },
  { role: '1', isOwner: false, level: 'Member' },
  { role: 2, isOwner: false, level: 'Guest' },
])('role $role, owner: $isOwner, is $level', ({ role, isOwner, level }) => {
  expect(userLevel(role, isOwner)).toBe(level);
});
