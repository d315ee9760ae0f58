/*
 * Checks what `EventService` sends after an event was edited in an `EventForm`, above all how
 * times survive other time zones, daylight saving time and changes by other users. `saved` plays
 * the whole path: values from the event as read, a change in the form, then saving against a
 * possibly newer state. Stored times are Italian wall-clock times, while sent times are in UTC.
 */
import { TestBed } from '@angular/core/testing';

import type { PlannerEvent } from '../../../contract/planner';
import { HttpHandler } from '../../session/http-handler';
import { ContentLists } from '../../stores/content-lists';
import { EventForm } from './event-form';
import { EventService, eventValues } from './event-service';

const read = {
  id: 7,
  objid: 110,
  title: 'Consegna',
  descr: 'Due furgoni',
  start: '2026-01-15 14:30:00',
  end: '2026-01-15 15:30:00',
} as PlannerEvent;

/**
 * Changes the form with `change` and saves it. Returns the data sent to the service. `others` are changes that another
 * user has saved since the form was opened.
 */
async function saved(
  change: (form: EventForm) => void,
  others: Partial<PlannerEvent> = {},
  event: PlannerEvent = read,
) {
  // Echoes the request in a list, as the reply of the service. The test reads the sent body from
  // the recorded call.
  const postChange = vi.fn(async (_: string, body: object) => [body]);
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpHandler, useValue: { postChange } },
      { provide: ContentLists, useValue: { getCalendarEvents: async () => [{ ...event, ...others }] } },
    ],
  });
  const before = eventValues(event);
  const form = new EventForm(before);
  change(form);
  await TestBed.inject(EventService).change(event, before, form.values());
  return postChange.mock.calls[0][1];
}

/**
 * What is sent for an unchanged event: 14:30 in Italy is 13:30 UTC in January.
 */
const asRead = {
  title: 'Consegna',
  descr: 'Due furgoni',
  start: '2026-01-15T13:30:00.000Z',
  end: '2026-01-15T14:30:00.000Z',
};
/**
 * In July, Italy is two hours ahead of UTC, so 09:00 becomes 07:00.
 */
const moved = { start: '2026-07-15 09:00:00', end: '2026-07-15 12:00:00' };
const rename = (form: EventForm) => form.title.set('Ritiro');
/**
 * Sets only the start. The end follows an hour later, as before: 08:00 to 09:00 in Italy.
 */
const putOff = (form: EventForm) => form.from.set(new Date(2026, 0, 16, 8));

it.each([
  { what: 'only the title', change: rename, sent: { title: 'Ritiro' } },
  {
    what: 'the title, while others change the description and the dates',
    change: rename,
    others: { ...moved, descr: 'Tre furgoni' },
    sent: {
      title: 'Ritiro',
      descr: 'Tre furgoni',
      start: '2026-07-15T07:00:00.000Z',
      end: '2026-07-15T10:00:00.000Z',
    },
  },
  {
    what: 'the start, while others change the title',
    change: putOff,
    others: { title: 'Ritiro' },
    sent: { title: 'Ritiro', start: '2026-01-16T07:00:00.000Z', end: '2026-01-16T08:00:00.000Z' },
  },
  {
    what: 'the day of an event, which then lasts into daylight saving time',
    // The clock goes forward on 29 March 2026. The end keeps its wall-clock time of 18:00, which
    // is then 16:00 UTC, so the event lasts 32 hours instead of 33.
    change: (form: EventForm) => form.from.set(new Date(2026, 2, 28, 9)),
    event: { ...read, start: '2026-03-26 09:00:00', end: '2026-03-27 18:00:00' },
    sent: { start: '2026-03-28T08:00:00.000Z', end: '2026-03-29T16:00:00.000Z' },
  },
  {
    what: 'the title of an event without an end',
    change: rename,
    event: { ...read, end: '' },
    sent: { title: 'Ritiro', end: undefined },
  },
])('changes $what', async ({ change, others, event, sent }) => {
  // An update contains the unchanged fields too. `toEqual` ignores undefined properties, so `end:
  // undefined` stands for an event that is sent without an end.
  expect(await saved(change, others, event)).toEqual({ action: 'update', msgid: 7, ...asRead, ...sent });
});

it('asks before it moves an event that somebody else has just moved', async () => {
  // The user has moved only the start, but the end moved along with it, so both conflict with the
  // new dates.
  await expect(saved(putOff, moved)).rejects.toMatchObject({
    conflicts: [{ path: ['start'] }, { path: ['end'] }],
  });
});

// Later tests need the default time zone again, since their dates are built in local time.
afterEach(() => vi.unstubAllEnvs());

it.each(['America/New_York', 'Asia/Kolkata'])('renaming an event in %s keeps its times', async (zone) => {
  vi.stubEnv('TZ', zone);
  expect(await saved(rename)).toMatchObject({ ...asRead, title: 'Ritiro' });
  // This event begins and ends at 6:00 in Italy, where it was planned, but at midnight in New York. Don't save it as a
  // whole day.
  const early = { ...read, start: '2026-01-15 06:00:00', end: '2026-01-16 06:00:00' };
  expect(new EventForm(eventValues(early)).values()).toEqual(eventValues(early));
  // Midnight in Italy is 18:00 of the day before in New York and 04:30 in Kolkata. The form must
  // still show 15 January, and must turn that day back into Italian midnights when saving.
  const days = { ...read, start: '2026-01-15 00:00:00', end: '2026-01-16 00:00:00' };
  const form = new EventForm(eventValues(days));
  expect(form.from()).toEqual(new Date(2026, 0, 15));
  expect(form.values()).toMatchObject({ start: '2026-01-14T23:00:00.000Z', end: '2026-01-15T23:00:00.000Z' });
});
