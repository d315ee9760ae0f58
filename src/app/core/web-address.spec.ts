/*
 * Checks that complete http and https URLs come back normalized, and that other texts give
 * `undefined`.
 */
import { webAddress } from './web-address';

// The URL parser drops the line break in the third text, so its protocol becomes `javascript:` and
// is refused.
it.each([
  { text: ' HTTPS://example.org/a b?c=1&d ', address: 'https://example.org/a%20b?c=1&d' },
  { text: 'http://example.org', address: 'http://example.org/' },
  { text: 'java\nscript:alert(1)', address: undefined },
  { text: 'data:text/html,<script>alert(1)</script>', address: undefined },
  { text: 'www.example.org', address: undefined },
  { text: '//example.org', address: undefined },
  { text: '', address: undefined },
])('"$text" leads to $address', ({ text, address }) => {
  expect(webAddress(text)).toBe(address);
});
