/*
 * Runs one table of texts through both link functions, so that detection and extraction are
 * checked against the same input. A row gives only what differs from the defaults: the text counts
 * as an address, and extraction returns it as it is.
 */
import { addressIn, holdsWebAddress } from './link-address';

it.each([
  { text: 'www.noce.it', address: 'http://www.noce.it' },
  { text: 'http://noce.it/R&D', address: 'http://noce.it/R&D' },
  { text: 'Https://noce.it', address: 'Https://noce.it' },
  { text: 'https://noce-chiaro.it', address: 'https://noce-chiaro.it' },
  { text: 'Guarda qui:\nwww.noce.it domani', address: 'http://www.noce.it' },
  { text: '(https://noce.it).', address: 'https://noce.it' },
  { text: 'Sito:https://noce.it/a, e basta', address: 'https://noce.it/a' },
  { text: 'ftp://www.noce.it', address: 'http://www.noce.it' },
  { text: 'https://noce.it/(a)?b=www.c.it', address: 'https://noce.it/(a)?b=www.c.it' },
  {
    text: 'https://noce.it/Documenti condivisi/Preventivo 2.pdf',
    address: 'https://noce.it/Documenti%20condivisi/Preventivo%202.pdf',
  },
  { text: 'https://noce.it/a https://noce.it/b', address: 'https://noce.it/a' },
  { text: 'https://noce.it domani', address: 'https://noce.it' },
  { text: '', isOne: false },
  { text: 'noce.it', isOne: false },
  { text: 'www.n.i', isOne: false },
  { text: 'http://wwwnoce.it', isOne: false },
  { text: 'http://www.noce', isOne: false },
  { text: 'http://-noce.it', isOne: false },
  { text: 'http://officina:8080', isOne: false },
  { text: 'ftp://noce.it', isOne: false },
])('"$text"', ({ text, address = text, isOne = true }) => {
  expect(holdsWebAddress(text)).toBe(isOne);
  expect(addressIn(text)).toBe(address);
});
