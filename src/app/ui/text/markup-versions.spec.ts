/*
 * Passes `plainMarkup` to `isSame` and checks which differences between two texts count.
 * Whitespace between tags and the tokens of URLs are dropped; the tags and the rest of each
 * address remain.
 */
import { isSame } from '../../core/merge-changes';
import { plainMarkup } from './markup-versions';

const picture = (src: string) => `<p>Noce</p><p><img src="${src}"></p>`;
const link = (address: string) => `<p><a href="${address}">Noce</a></p>`;
/**
 * `signed` ends in an open parameter: the cases append 1 or 2, so that two addresses differ in the
 * token alone.
 */
const [file, signed] = ['https://legno.example/a.png', 'https://legno.example/a.png?X-Amz-Date='];

// `plainMarkup` returns HTML rather than plain text, so an `s` element alone makes a difference.
it.each([
  { what: 'line breaks', one: '<p>Noce</p><p>A</p>', other: '<p>Noce</p>\n<p>A</p>\n', same: true },
  { what: 'the token of a picture', one: picture(`${signed}1`), other: picture(`${signed}2`), same: true },
  { what: 'the token of a link', one: link(`${signed}1`), other: link(`${signed}2`), same: true },
  { what: 'a crossed-out word', one: '<p>Noce</p>', other: '<p><s>Noce</s></p>', same: false },
  { what: 'an added picture', one: '<p>Noce</p>', other: picture(file), same: false },
  { what: 'another picture', one: picture(file), other: picture('https://legno.example/b.png'), same: false },
  { what: 'the address of a link', one: link(file), other: link('https://legno.example/b.png'), same: false },
])('two texts that differ in $what are the same: $same', ({ one, other, same }) => {
  expect(isSame(one, other, plainMarkup)).toBe(same);
});
