/*
 * Tests the arrangement of a day's events with short texts instead of objects. `read` turns "9-10
 * A" into minutes, `placesOf` arranges the items, and `clock` turns the result back into text for
 * comparison.
 */
import { placesOf } from './places';

/** Reads an event from a text such as "9-10:30 Fiera". */
function read(text: string) {
  const [times, name] = text.split(' ');
  // "9-10:30 Fiera" gives 540 and 630. Minutes may be left out and then count as 0.
  const [from, to] = times.split('-').map((time) => {
    const [hours, minutes = 0] = time.split(':').map(Number);
    return hours * 60 + minutes;
  });
  return { name, from, to };
}

/**
 * Reverses `read`: 570 becomes "9:30" and 540 just "9".
 */
const clock = (minutes: number) =>
  Math.floor(minutes / 60) + (minutes % 60 ? `:${String(minutes % 60).padStart(2, '0')}` : '');

// In the case of six short events in one column, B moves to 9:30 and C to 10:00. D would have to
// start at 10:30, but an event from 9 to 10 may start at 10:00 at the latest, so D joins C, and so
// do E and F.
it.each([
  {
    title: 'consecutive events take the full width',
    day: ['9-10 A', '10-11 B'],
    places: ['9-10 A', '10-11 B'],
  },
  {
    title: 'simultaneous events stand side by side if their titles fit',
    most: 2,
    day: ['9-12 A', '9:30-10 B', '10-11 C'],
    places: ['9-12 A 1/2', '9:30-10 B 2/2', '10-11 C 2/2'],
  },
  {
    title: 'otherwise an event covers the earlier one below its title',
    day: ['8-17 A', '14-16 B', '16-18 C'],
    places: ['8-14 A', '14-16 B over 1', '16-18 C over 1'],
  },
  {
    title: 'events with the same start stand line by line, the longest first',
    day: ['9-10 A', '9-12 B'],
    places: ['9-9:30 B', '9:30-10 A over 1'],
  },
  {
    title: 'a short event keeps a line for its title',
    day: ['9-9:10 A', '9:15-9:20 B', '10-11 C'],
    places: ['9-9:30 A', '9:30-10 B', '10-11 C'],
  },
  {
    title: 'no event is drawn below midnight',
    day: ['23:15-23:30 A', '23:50-23:50 B', '23:55-24 C'],
    places: ['23:15-24 A+B+C'],
  },
  {
    title: 'of six short events at once, the last ones share a place',
    day: ['9-10 A', '9-10 B', '9-10 C', '9-10 D', '9-10 E', '9-10 F'],
    places: ['9-9:30 A', '9:30-10 B over 1', '10-10:30 C+D+E+F'],
  },
  {
    title: 'six long events at once all show their titles',
    day: ['9-13 A', '9-13 B', '9-13 C', '9-13 D', '9-13 E', '9-13 F'],
    places: [
      '9-9:30 A',
      '9:30-10 B over 1',
      '10-10:30 C over 2',
      '10:30-11 D over 3',
      '11-11:30 E over 4',
      '11:30-13 F over 5',
    ],
  },
  {
    title: 'six short events at once all show their titles if three fit side by side',
    most: 3,
    day: ['9-10 A', '9-10 B', '9-10 C', '9-10 D', '9-10 E', '9-10 F'],
    places: [
      '9-9:30 A 1/3',
      '9-9:30 B 2/3',
      '9-9:30 C 3/3',
      '9:30-10 D 1/3 over 1',
      '9:30-10 E 2/3 over 1',
      '9:30-10 F 3/3 over 1',
    ],
  },
])('$title', ({ day, most = 1, places }) => {
  // The second time is `free`, not `to`, so a covered event appears only with its uncovered part.
  // Column and depth are left out if there is one column or no indentation. Without `most`, events
  // can't stand side by side.
  expect(
    placesOf(day.map(read), most).map(({ items, from, free, column, columns, depth }) =>
      [
        `${clock(from)}-${clock(free)}`,
        items.map(({ name }) => name).join('+'),
        columns > 1 && `${column + 1}/${columns}`,
        depth > 0 && `over ${depth}`,
      ]
        .filter(Boolean)
        .join(' '),
    ),
  ).toEqual(places);
});
