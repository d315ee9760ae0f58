/*
 * Checks that `path` and `filledPath` escape a value alike, so that a URL parser still finds one
 * segment after `cluster/`.
 */
import { filledPath, path } from './path';

it.each([
  ['pallido', 'cluster/pallido'],
  ['a/../logout?x=1#y', 'cluster/a%2F..%2Flogout%3Fx%3D1%23y'],
  ['R&D più', 'cluster/R%26D%20pi%C3%B9'],
  ['..', 'cluster/%252E%252E'],
  ['.', 'cluster/%252E'],
  ['', 'cluster/'],
])('keeps "%s" a single path segment', (value, address) => {
  expect(path`cluster/${value}`).toBe(address);
  expect(filledPath('cluster/:name', { name: value })).toBe(address);
  // Encoded only once, as `%2E%2E`, the value `..` would resolve to `/web/` here.
  expect(new URL(address, 'http://host/web/').pathname).toMatch(/^\/web\/cluster\/[^/]*$/);
});
