/*
 * Tests the search history against the browser's storage, with a signal as the signed-in user so
 * that a test can switch users midway.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { Auth } from '../../session/auth';
import { SearchHistory } from './search-history';

const KIND = 'search_history';
const user = signal({ id: 3 });
let history: SearchHistory;

beforeEach(() => {
  // The storage outlives a single test, so texts left in it would change the next result.
  localStorage.clear();
  user.set({ id: 3 });
  TestBed.configureTestingModule({ providers: [{ provide: Auth, useValue: { user } }] });
  history = TestBed.inject(SearchHistory);
});

it('keeps the last ten search texts of each user, without blank ones', () => {
  for (const text of ['budget', '  ', 'Bus', 'budget', 'rebus', 'about']) {
    history.remember(KIND, text);
  }
  // Stored are 'budget', 'Bus', 'rebus' and 'about'. The first three contain 'bu', but only the
  // two oldest matches are returned.
  expect(history.matching(KIND, 'BU')).toEqual(['budget', 'Bus']);
  expect(history.matching(KIND, ' ')).toEqual([]);
  expect(history.matching('app_search_history', 'bu')).toEqual([]);
  user.set({ id: 4 });
  expect(history.matching(KIND, 'bu')).toEqual([]);
  history.remember(KIND, 'bulk');
  user.set({ id: 3 });
  // Seven more texts make eleven, so the oldest one, 'budget', is dropped and 'rebus' moves up
  // into the suggestions.
  for (let count = 1; count <= 7; count += 1) {
    history.remember(KIND, `text ${count}`);
  }
  expect(history.matching(KIND, 'bu')).toEqual(['Bus', 'rebus']);
});

it.each([
  'no JSON',
  'null',
  '5',
  '{"history":5}',
  '{"history":[null,7,{"user":3},{"user":3,"search":"budget"},{"user":3,"search":[null,4]}]}',
])('ignores a damaged history: %s', (stored) => {
  localStorage.setItem(KIND, stored);
  expect(history.matching(KIND, 'bu')).toEqual([]);
  // Unusable content must not block new searches either: the next one replaces it.
  history.remember(KIND, 'budget');
  expect(history.matching(KIND, 'bu')).toEqual(['budget']);
});
