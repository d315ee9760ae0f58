/*
 * Turns one line of text into the content of an item. The patterns are tried from the top, and the
 * first that matches passes its captured groups, all of them strings, to the function beside it.
 * Ids are left to the caller, as `conversations` does.
 */
import { wallClock } from '../clock';
import { cover } from '../pictures/addresses';
import type { ItemContent } from './model';
import { idOf } from './people';

const DAY = 24 * 3600_000;

/** How each kind of item is written, and what it becomes. Days count from the start: 0 is today. */
const notations: [RegExp, (...parts: string[]) => ItemContent][] = [
  [
    /^\+ picture (\w+) (\d+) (.+)$/,
    (theme, variant, title) => ({ type: 'image', title, address: cover(theme, Number(variant)) }),
  ],
  [/^\+ file (.+)$/, (filename) => ({ type: 'internal', filename })],
  [/^\+ link (\S+) (.+)$/, (link, filename) => ({ type: 'weblink', link, filename })],
  [/^\+ note (.+?): (.+)$/, (title, text) => ({ type: 'blogging', title, content: `<p>${text}</p>` })],
  [
    /^\+ event (\d+) (\S+)-(\S+) (.+?): (.+)$/,
    (day, from, to, title, descr) => ({
      type: 'planner',
      title,
      descr,
      start: dayAt(day, from),
      end: dayAt(day, to),
    }),
  ],
  [
    /^\+ (task|done) (\w+) (-?\d+) (.+?): (.+)$/,
    (state, name, day, title, text) => ({
      type: 'task',
      title,
      text,
      start: dayAt('-5', '08:00'),
      end: dayAt(day, '18:00'),
      assignedTo: idOf(name),
      responsible: idOf('anna'),
      doneBy: state === 'done' ? idOf(name) : undefined,
    }),
  ],
];

/** Of a line that begins with "+". */
export function readItem(line: string): ItemContent {
  // A line that fits no notation throws here. The patterns must stay without the `g` flag: `test`
  // would then move `lastIndex`, and `exec` below would start from there.
  const [notation, become] = notations.find(([candidate]) => candidate.test(line))!;
  return become(...notation.exec(line)!.slice(1));
}

/**
 * Keeps only the date of the shifted instant: on 2026-03-09, day "2" and "18:00" give "2026-03-11
 * 18:00:00".
 */
const dayAt = (day: string, time: string): string =>
  `${wallClock(Date.now() + Number(day) * DAY).slice(0, 10)} ${time}:00`;
