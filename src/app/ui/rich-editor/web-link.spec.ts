/*
 * Checks which typed addresses become links, what is added to those without a scheme, and which
 * are refused.
 */
import { linkAddress } from './web-link';

it.each([
  ['www.noce.it', 'https://www.noce.it/'],
  ['info@noce.it', 'mailto:info@noce.it'],
  ['tel:+39035123', 'tel:+39035123'],
  ['#prices', '#prices'],
  ['javascript:alert(1)', undefined],
  ['two words', undefined],
])('a link to "%s" leads to %s', (typed, address) => expect(linkAddress(typed)).toBe(address));
