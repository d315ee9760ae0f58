/*
 * Pins the cuts that are easy to get wrong, such as text that fits exactly, entities, emoji,
 * nested tags and a limit reached between two paragraphs.
 */
import { cutMarkup } from './cut-markup';

it.each([
  { markup: 'Falegname', cut: 'Falegname' },
  { markup: 'Falegnami', length: 8, cut: 'Falegnam…' },
  { markup: 'Festa 🎉!', length: 7, cut: 'Festa …' },
  { markup: 'Uno &amp; <b>due</b>', length: 9, cut: 'Uno &amp; <b>due</b>' },
  { markup: '<p>Uno <b>due e tre</b></p><p>quattro</p>', length: 7, cut: '<p>Uno <b>due…</b></p>' },
  { markup: '<p>Uno</p><p>due</p>', length: 3, cut: '<p>Uno</p><p>…</p>' },
  { markup: '<img src=x onerror="alert(1)">Uno due', length: 3, cut: '<img src="x" loading="lazy">Uno…' },
])('the first $length letters of $markup', ({ markup, length = 9, cut }) => {
  // Rows without a length use 9, which 'Falegname' fills exactly.
  expect(cutMarkup(markup, length)).toBe(cut);
});
