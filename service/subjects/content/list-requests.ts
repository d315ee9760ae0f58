/*
 * Answers requests for the media, files, tasks, notes and events of a box. Each list starts in
 * `seenItems`, which keeps the items of one kind that the user may see. Lists other than the
 * events then go to `paged`, which applies the shared `rules` and the fields of the request and
 * turns the rows into records. Tasks are narrowed by state before that, and events are returned as
 * plain rows without a total.
 */
import { Family as Kind, families } from '../../../src/contract/families';
import { noteValues } from '../../../src/contract/notes';
import { wallClock } from '../../clock';
import { plainText } from '../../plain-text';
import { firstWithTotal, listed, pageOf } from '../../requests/lists';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { peopleOfTask, taskState, taskStates } from '../tasks/records';
import { templatesIn } from '../tasks/template-records';
import type { StoredItem } from './data';
import { itemsIn, maySee } from './items';
import { listedItem, nameOf } from './listed-items';

/**
 * Lists of everything that came with the messages of a box, by kind. Those of notes and events always include the
 * contexts below.
 */
export const contentListRequests: Requests = {
  signedIn: {
    'POST media/update get': (ask) => paged(ask, seenItems(ask, 'media')),
    'POST doc/updateDoc get': (ask) => paged(ask, seenItems(ask, 'files')),
    'POST task/taskUpdate get': (ask) => {
      const { user, fields } = ask;
      // If no state is chosen, the filter below lets every task through instead of none.
      const states = taskStates.filter((state) => fields[state] === 'yes');
      const tasks = seenItems(ask, 'task').filter(
        (item) => item.type === 'task' && (states.length === 0 || states.includes(taskState(item, user))),
      );
      const found = paged(ask, tasks);
      return 'total' in found ? { ...found, templates: templatesIn(fields.objid, user) } : found;
    },
    'POST blog/updateBlog get': (ask) => paged(ask, seenItems(ask, 'blogging', true)),
    'POST planner/planUpdate get': (ask) => {
      const events = seenItems(ask, 'planner', true);
      const { user, fields } = ask;
      // The summary has its own order from `nextEvents`. In the other list `order_by` comes after
      // the spread, so it replaces any order that the request names.
      const rows =
        fields.from_summary === 'yes'
          ? pageOf(nextEvents(events), fields)
          : listed(events, { ...fields, order_by: 'datefirst' }, rules).rows;
      return rows.map((event) => listedItem(event, user));
    },
  },
};

const seenItems = (
  { user, fields }: SignedInAsk,
  kind: Kind,
  andBelow = fields.in_all_child === 'yes',
): StoredItem[] =>
  itemsIn(boxFor(user, fields.objid), andBelow).filter(
    (item) => families[item.type] === kind && maySee(user, item),
  );

function paged({ user, fields }: SignedInAsk, items: readonly StoredItem[]) {
  const { rows, total } = listed(items, fields, rules);
  return firstWithTotal(
    rows.map((item) => listedItem(item, user)),
    total,
    fields,
  );
}

/** Search, order and filters of the lists. Tasks can be filtered by part of a person's name. */
const rules = {
  // Parts that a type lacks come out as `false` or `undefined`, and `filter(Boolean)` removes them
  // along with empty texts.
  texts: (item: StoredItem) =>
    [
      nameOf(item),
      item.description,
      'descr' in item && item.descr,
      'filename' in item && item.filename,
      ...(item.type === 'blogging' ? Object.values(noteValues(item)).map(plainText) : []),
      ...(item.type === 'task' ? [item.text, ...item.files.map(({ filename }) => filename)] : []),
    ].filter(Boolean),
  columns: { name: nameOf },
  filters: Object.fromEntries(
    Object.entries(peopleOfTask).map(([field, nameIn]) => [
      field,
      (item: StoredItem, wanted: string) =>
        item.type !== 'task' || nameIn(item).toLowerCase().includes(wanted.trim().toLowerCase()),
    ]),
  ),
};

/** Current and future events by start time, followed by past events, the latest first. */
function nextEvents(items: readonly StoredItem[]): StoredItem[] {
  // Times are compared as text, so `start`, `end` and `now` must share a format in which text
  // order is time order. An event with both times at `10:00:00` has no midnight to replace and is
  // over once `now` is later than that.
  const now = wallClock(Date.now());
  const events = items
    .filter((item) => item.type === 'planner')
    .sort((one, other) => (one.start < other.start ? -1 : 1));
  // An event that starts at midnight and has no later end takes the whole day.
  const isOver = ({ start, end }: (typeof events)[number]) =>
    (end > start ? end : start.replace('00:00:00', '23:59:59')) < now;
  const coming = events.filter((event) => !isOver(event));
  // The events are already in ascending order, so past ones from the 1st, 3rd and 5th come out as
  // 5th, 3rd, 1st.
  const over = events.filter(isOver).reverse();
  return [...coming, ...over];
}
