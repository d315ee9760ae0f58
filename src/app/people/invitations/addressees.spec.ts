/*
 * Runs sample texts through `readAddressees` and compares the people found and the remaining text,
 * then checks how `mergeAddressees` treats duplicates.
 */
import { mergeAddressees, readAddressees } from './addressees';

const read = (text: string) => {
  const { people, rest } = readAddressees(text);
  return [people.map(({ name, email }) => (name === email ? email : `${name}: ${email}`)), rest];
};

it.each([
  ['Bruno@Posta.example', ['bruno@posta.example'], ''],
  ["d'angelo@posta.example, zoe@città.example", ['zoe@città.example'], "d'angelo@posta.example"],
  ["mailto:a@b.it?subject=Ciao, 'c@d.it', (e@f.it).", ['a@b.it', 'c@d.it', 'e@f.it'], ''],
  ['a@b.it, c@d.it;e@f.it\r\ng@h.it\n', ['a@b.it', 'c@d.it', 'e@f.it', 'g@h.it'], ''],
  ['Bruno Riva <Bruno@Posta.example>', ['Bruno Riva: bruno@posta.example'], ''],
  ['"Riva, Bruno" <b@r.it>, < c@d.it >', ['Riva, Bruno: b@r.it', 'c@d.it'], ''],
  ['a@b.it, Bruno, c@d, <e@f.it', ['a@b.it'], 'Bruno, c@d, <e@f.it'],
  ['a@b.it  <c@d.it> mailto:e@f.it', ['a@b.it', 'c@d.it', 'e@f.it'], ''],
  ['a@b.it Bruno c@d.it', [], 'a@b.it Bruno c@d.it'],
  ['casa:a@b.it', [], 'casa:a@b.it'],
  [
    'Riva, Bruno\tb@r.it\nCarla\tNeri\tc@n.it\na@b.it\td@e.it',
    ['Riva, Bruno: b@r.it', 'Carla Neri: c@n.it', 'a@b.it', 'd@e.it'],
    '',
  ],
  ['a@b.it\tBruno\n', ['a@b.it'], 'Bruno'],
  [' , ;\n', [], ''],
])('reads %j', (text, people, rest) => {
  expect(read(text)).toEqual([people, rest]);
});

it('keeps only the first of several people with the same address', () => {
  const bruno = { name: 'Bruno', email: 'b@r.it', image: 'b.png' };
  const typed = readAddressees('b@r.it, c@d.it, c@d.it').people;
  expect(mergeAddressees([bruno], typed)).toEqual([bruno, typed[1]]);
});
