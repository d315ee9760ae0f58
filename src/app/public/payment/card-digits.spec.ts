/*
 * Checks that spaces, also no-break ones, and hyphens are dropped before the digits are counted
 * against their limits.
 */
import { digitsError, digitsOf } from './card-digits';

describe('digits of a card', () => {
  it('are read without spaces and hyphens, and keep leading zeros', () => {
    expect(digitsOf(' 4242 4242-4242\u00a04242 ')).toBe('4242424242424242');
    expect(digitsOf('012')).toBe('012');
  });

  it.each([
    ['4242 4242 4242 4242', { most: 16 }, undefined],
    ['4242 4242 4242 4242 4', { most: 16 }, 'TOO_LONG'],
    ['0123', { most: 3 }, 'TOO_LONG'],
    ['203', { least: 4, most: 4 }, 'TOO_SMALL'],
    ['may', { most: 2 }, 'ONLY_DIGITS'],
    ['  ', { most: 2 }, 'TOO_SMALL'],
  ])('%j within %j: %s', (text, limits, slip) => {
    // Compares only the last part of the message key; a valid text has no key, so `?.` leaves
    // `undefined`.
    expect(digitsError(text, limits)?.split('.').at(-1)).toBe(slip);
  });
});
