import { dayAt } from '../../../data/days';
import { cover, openAddress, site, still, stored } from '../../../pictures/addresses';
import type { ItemContent } from '../../content/data';
import { idOf } from '../../people/first-data/people';
import { answersFrom, task } from './brought-tasks';

/**
 * Formats of the lines that describe an item in the seed data, each with a function that creates the item. Days are
 * relative to today, which is 0.
 */
const notations: [RegExp, (...parts: string[]) => ItemContent][] = [
  [
    /^\+ (?:(private|dropbox|googledrive|onedrive) )?picture (\w+) (\d+) (.+)$/,
    (origin, theme, variant, title) => ({
      type: origin ? (`${origin}-image` as 'private-image') : 'image',
      title,
      address: cover(theme, Number(variant)),
    }),
  ],
  // A real photo, by its name in `service/files`.
  [/^\+ photo (\w+) (.+)$/, (name, title) => ({ type: 'image', title, address: stored(`${name}.jpg`) })],
  [/^\+ site (\w+ \d \d) (.+)$/, (scene, title) => ({ type: 'image', title, address: site(scene) })],
  [/^\+ film (.+)$/, (title) => ({ type: 'video-file', title, address: stored('cassetto.mp4') })],
  [/^\+ time-lapse (.+)$/, (title) => ({ type: 'video-file', title, address: stored('cucina.mp4') })],
  [
    /^\+ (youtube|vimeo) (\S+)(?: (\w+) (\d+))?(?: = (.+))?$/,
    (type, address, theme, variant, title) => ({
      type: type as 'youtube',
      address,
      title,
      still: theme ? still(theme, Number(variant)) : '',
    }),
  ],
  // "from" names the file in `service/files` that holds the content.
  [
    /^\+ file (without preview )?(?:from (\S+) )?(.+?)(?: = (.+))?$/,
    (hidden, source, filename, title) => ({
      type: 'internal',
      filename,
      source: source ?? filename,
      title,
      preview: hidden ? '' : openAddress(),
    }),
  ],
  [
    /^\+ (dropbox|googledrive|onedrive) (.+)$/,
    (type, filename) => ({
      type: type as 'dropbox',
      filename,
      link: `https://${type}.example/${encodeURIComponent(filename)}`,
    }),
  ],
  [/^\+ link (\S+)(?: (.+))?$/, (link, filename = '') => ({ type: 'weblink', link, filename })],
  [
    /^\+ report (\S+) (.+)$/,
    (reportId, title) => ({ type: 'power-bi', title, reportId, link: `https://reports.example/${reportId}` }),
  ],
  [
    /^\+ note (.+?): (.+)$/,
    (title, text) => ({
      type: 'blogging',
      title,
      content: text.startsWith('<') ? text : `<p>${text}</p>`,
    }),
  ],
  // An event ends on the same day, "+ event mar+0 08:00-17:00 Title: Text", or on a later one, "+ event mar+0
  // 08:00-gio+0 17:00 Title: Text". "mar+0" is Tuesday ("martedì") of this week.
  [
    /^\+ event (\S+) (\d\d:\d\d)-(?:(\S+) )?(\d\d:\d\d) (.+?)(?:: (.+))?$/,
    (day, from, lastDay, to, title, descr = '') => ({
      type: 'planner',
      title,
      descr,
      start: dayAt(day, from),
      end: dayAt(lastDay ?? day, to),
    }),
  ],
  // "omar/bruno" means that Omar does the task and Bruno is responsible. Without a second name, Anna is responsible.
  // "nobody" leaves the task unassigned.
  [
    /^\+ (task|done) (\w+)(?:\/(\w+))? (\S+) (.+)$/,
    (state, name, supervisor, days, rest) => {
      const assignedTo = name === 'nobody' ? undefined : idOf(name);
      const responsible = idOf(supervisor ?? 'anna');
      const doneBy = state === 'done' ? (assignedTo ?? responsible) : undefined;
      return { ...task(days, rest), assignedTo, responsible, doneBy };
    },
  ],
  // Homework for group 16 that is due in 5 days, with two answers: "+ homework 16 5 (bruno CHECKED, sofia SUBMITTED)
  // Title: Text"
  [
    /^\+ homework (\d+) (-?\d+) \((.*?)\) (.+)$/,
    (groupId, day, answers, rest) => ({
      ...task(day, rest),
      homework: { groupId: Number(groupId), answers: answersFrom(answers) },
    }),
  ],
];

/** Reads a line that starts with "+". "+ 20 × picture sun # Scatto #" creates 20 items, numbered in place of "#". */
export function readItems(line: string): ItemContent[] {
  const [, count, many] = /^\+ (\d+) × (.+)$/.exec(line) ?? [];
  const numbered = (_: unknown, index: number) => readItem(`+ ${many.replaceAll('#', String(index + 1))}`);
  return count ? Array.from({ length: Number(count) }, numbered) : [readItem(line)];
}

/** Reads a single item. The text after " | " is its description. */
function readItem(line: string): ItemContent {
  const [itemText, description] = line.split(' | ');
  const [notation, become] = notations.find(([candidate]) => candidate.test(itemText))!;
  return { ...become(...notation.exec(itemText)!.slice(1)), description };
}
