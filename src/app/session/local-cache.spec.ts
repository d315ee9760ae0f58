/*
 * Checks how long cached values live and how the list of expiry dates changes with them, using
 * `localStorage` and a fake clock. Each test starts with empty storage.
 */
import { getCacheItem, setCacheItem } from './local-cache';

describe('the expiring cache', () => {
  beforeEach(() => {
    localStorage.clear();
    // Whole seconds only: expiry dates are stored with `toString()`, which drops milliseconds.
    vi.useFakeTimers({ now: new Date(2021, 2, 1, 10, 15) });
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    { expiry: undefined, last: new Date(2021, 2, 2, 10, 15) },
    { expiry: { minutes: 50 }, last: new Date(2021, 2, 1, 11, 5) },
    { expiry: { days: 365 }, last: new Date(2022, 2, 1, 10, 15) },
    { expiry: { months: 11, years: 1 }, last: new Date(2023, 1, 1, 10, 15) },
  ])('keeps a value for $expiry and not a moment longer', ({ expiry, last }) => {
    setCacheItem('a', 'abc', expiry);
    vi.setSystemTime(last);
    expect(getCacheItem('a')).toBe('abc');
    // The limit is inclusive: the value is readable at the expiry time itself and gone one
    // millisecond later.
    vi.setSystemTime(last.getTime() + 1);
    expect(getCacheItem('a')).toBeUndefined();
    expect(localStorage).toHaveLength(0);
  });

  it('returns records as records and texts as texts, without changing other entries', () => {
    setCacheItem('record', { id: 5 });
    setCacheItem('text', '{"id":5}');
    setCacheItem('record', { id: 6 });
    expect(getCacheItem('record')).toEqual({ id: 6 });
    expect(getCacheItem('text')).toBe('{"id":5}');
    // Storing `record` again moves its entry behind `text` instead of adding a second one.
    expect(localStorage.getItem('localStorageExpirations')).toMatch(/^text\^[^|]+\|record\^[^|]+$/);
  });

  // An empty list, an unreadable date, and a list that only knows another key.
  it.each(['', 'a^no date at all', 'b^Tue Mar 02 2021'])(
    'discards a value if its expiry date is missing or invalid: "%s"',
    (list) => {
      localStorage.setItem('a', 'abc');
      localStorage.setItem('localStorageExpirations', list);
      expect(getCacheItem('a')).toBeUndefined();
      expect(localStorage.getItem('a')).toBeNull();
    },
  );
});
