/*
 * Tests when planned events and tasks can be sent, how their end follows their start, and which
 * people and groups a task sends. The recipients are replaced by signals that the tests change
 * directly, and the clock stands still on the afternoon of 9 March 2026.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { readTime } from '../../../core/dates';
import { Uploader } from '../../../core/uploads/uploader';
import { Recipients } from '../recipients';
import { PlannedEvent } from './planned-event';
import { PlannedTask } from './planned-task';

/**
 * Shared by all tests, so `beforeEach` has to set back what a test changes.
 */
const people = {
  answer: signal<{ idu: number }[] | undefined>(undefined),
  underWay: signal(false),
  failure: signal(undefined),
};
const groups = signal<{ id: number }[]>([]);

beforeEach(() => {
  // Months count from 0, so 2 is March. Only `Date` is faked; timers run as usual.
  vi.useFakeTimers({ now: new Date(2026, 2, 9, 14, 10, 42), toFake: ['Date'] });
  people.answer.set([{ idu: 1 }, { idu: 2 }]);
  people.underWay.set(false);
  groups.set([{ id: 401 }]);
  TestBed.configureTestingModule({
    providers: [
      { provide: Recipients, useValue: { people, groups, isUnknown: signal(false) } },
      { provide: Uploader, useValue: {} },
    ],
  });
});

afterEach(() => vi.useRealTimers());

/**
 * The description stands under both names, since an event reads `descr` and a task reads `text`.
 */
const values = { type: '', title: 'Pranzo', descr: 'Da Gino', text: 'Da Gino' };
/**
 * A task injects `Recipients` while it is constructed, so it needs an injection context.
 */
const task = (kept = {}) =>
  TestBed.runInInjectionContext(
    () =>
      new PlannedTask({
        ...values,
        type: 'tasks',
        assigned_to: '',
        assigned_to_group: '',
        responsible: 2,
        start: '2026-03-10T08:00:00.000Z',
        end: '2026-03-10T08:00:00.000Z',
        ...kept,
      }),
  );

// The first case starts ten minutes before the current time and ends as it starts: both are
// allowed, as only the day has to be today or later. An end one minute before the start, a missing
// time, a blank title or an empty description prevents sending.
it.each([
  { start: '2026-03-09 14:00', end: '2026-03-09 14:00', isComplete: true },
  { start: '2026-03-09 15:00', end: '2026-03-09 14:59' },
  { start: '2026-03-08 23:59', end: '2026-03-09 15:00' },
  { start: '2026-03-09 15:00' },
  { end: '2026-03-09 15:00' },
  { start: '2026-03-09 15:00', end: '2026-03-09 16:00', title: ' ' },
  { start: '2026-03-09 15:00', end: '2026-03-09 16:00', descr: '' },
])('on 9 March an event can be sent: $isComplete, from $start to $end', ({ isComplete = false, ...kept }) => {
  expect(new PlannedEvent({ ...values, ...kept }).isComplete()).toBe(isComplete);
});

it('the default end follows the start until the user chooses another end', () => {
  const event = new PlannedEvent();
  const end = () => event.until()?.toLocaleTimeString('it');
  // The start is now, 14:10:42, without its seconds; one hour later is 15:10:00.
  expect(end()).toBe('15:10:00');
  event.from.set(new Date(2026, 2, 10, 9));
  expect(end()).toBe('10:00:00');
  // Without a start there is nothing to derive an end from, so the last one stays.
  event.from.set(undefined);
  expect(end()).toBe('10:00:00');
  event.from.set(new Date(2026, 2, 10, 23));
  expect(end()).toBe('00:00:00');
  event.until.set(new Date(2026, 2, 11, 18));
  event.from.set(new Date(2026, 2, 10, 9));
  expect(end()).toBe('18:00:00');
});

// The first draft ends exactly one hour after its start, which counts as the default, so its end
// moves along to 10:00. The second end differs from the default and is taken as the user's choice.
it.each([
  { end: '2026-03-09 15:00', then: '2026-03-12 10:00' },
  { end: '2026-03-20 18:00', then: '2026-03-20 18:00' },
])('moving the start of a draft that ends at $end leads to the end $then', ({ end, then }) => {
  const event = new PlannedEvent({ ...values, start: '2026-03-09 14:00', end });
  event.from.set(new Date(2026, 2, 12, 9));
  expect(event.until()).toEqual(readTime(then));
});

// `sent` lists the person, the group and the responsible person. Ids 1, 2 and 401 are on offer; 7
// isn't, so it becomes `''`. Only a missing responsible person, or homework without a group, stops
// the task from being sent.
it.each([
  { who: 'nobody yet', kept: {}, sent: ['', '', 2] },
  { who: 'a person', kept: { assigned_to: 1 }, sent: [1, '', 2] },
  { who: 'no group yet', kept: { type: 'homework', assigned_to: 1 }, sent: ['', '', 2], isComplete: false },
  { who: 'a group', kept: { type: 'homework', assigned_to_group: 401 }, sent: ['', 401, 2] },
  { who: 'a person, not a group', kept: { assigned_to: 1, assigned_to_group: 401 }, sent: [1, '', 2] },
  { who: 'a person who is no longer a recipient', kept: { assigned_to: 7 }, sent: ['', '', 2] },
  {
    who: 'nobody, and nobody is responsible',
    kept: { responsible: 7 },
    sent: ['', '', ''],
    isComplete: false,
  },
])('a task assigned to $who', ({ kept, sent, isComplete = true }) => {
  const { assigned_to, assigned_to_group, responsible } = task(kept).extradata();
  expect([assigned_to, assigned_to_group, responsible]).toEqual(sent);
  expect(task(kept).isComplete()).toBe(isComplete);
});

it('while the recipients are loading, a task keeps its people but can not be sent', () => {
  const kept = task({ assigned_to: 1 });
  people.underWay.set(true);
  expect(kept.isComplete()).toBe(false);
  // Ids are strings here because they can't be matched with the recipients yet. Passing them
  // through a second task shows that a draft stored meanwhile loses nobody.
  expect(task(kept.extradata()).extradata()).toMatchObject({ assigned_to: '1', responsible: '2' });
  people.underWay.set(false);
  expect(kept.isComplete()).toBe(true);
});
