/*
 * Checks which ids count as missing from a box when its list of people has others, is empty or is
 * refused.
 */
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../session/http-handler';
import { PeopleSrv } from './people-srv';

it.each([
  { answer: 'only other people', members: [{ idu: 4 }], missing: [3] },
  { answer: 'nobody at all', members: [], missing: [] },
  { answer: 'a refusal', missing: [] },
])('$answer in the list of a box: missing are $missing', async ({ members, missing }) => {
  // Without `members` the request rejects, which must give no missing ids instead of an error.
  const get = async () => (members ? { members } : Promise.reject({ error: 'Nobody may list these' }));
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { get } }] });
  expect(await TestBed.inject(PeopleSrv).getMissing(110, [3])).toEqual(missing);
});
