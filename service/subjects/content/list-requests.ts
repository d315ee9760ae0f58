import { Family as Kind, families } from '../../../src/contract/families';
import { wallClock } from '../../clock';
import { plainText } from '../../plain-text';
import { arranged, pageOf } from '../../requests/lists';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { peopleOfTask, taskState, taskStates } from '../tasks/records';
import { templatesIn } from '../tasks/template-records';
import type { StoredItem } from './data';
import { itemsIn, maySee } from './items';
import { listedItem, titleOf } from './listed-items';

/** All that messages have brought to a box, by its kind. Of notes and events, always with those of deeper levels. */
export const contentListRequests: Requests = {
  signedIn: {
    'POST media/update get': (ask) => paged(ask, 'media', ask.fields.in_all_child === 'yes'),
    'POST doc/updateDoc get': (ask) => paged(ask, 'files', ask.fields.in_all_child === 'yes'),
    'POST task/taskUpdate get': (ask) => {
      const found = paged(ask, 'task', ask.fields.in_all_child === 'yes', taskFilter(ask));
      return 'total' in found ? { ...found, templates: templatesIn(ask.fields.objid, ask.user) } : found;
    },
    'POST blog/updateBlog get': (ask) => paged(ask, 'blogging', true),
    'POST planner/planUpdate get': (ask) =>
      ask.fields.from_summary === 'yes'
        ? nextEvents(ask)
        : listed(ask, 'planner', true, { order_by: 'datefirst' }).rows,
  },
};

interface Wanted {
  order_by?: unknown;
  fits?: (item: StoredItem) => boolean;
}

function paged(ask: SignedInAsk, kind: Kind, andBelow: boolean, wanted?: Wanted) {
  const { rows, total } = listed(ask, kind, andBelow, wanted);
  return Number(ask.fields.page_number) === 1 ? { data: rows, total } : rows;
}

function listed({ user, fields }: SignedInAsk, kind: Kind, andBelow: boolean, wanted: Wanted = {}) {
  const { order_by = fields.order_by, fits = () => true } = wanted;
  const seen = itemsIn(boxFor(user, fields.objid), andBelow).filter(
    (item) => families[item.type] === kind && maySee(user, item) && fits(item),
  );
  const found = arranged(seen.map(searchable), { ...fields, order_by });
  return {
    rows: pageOf(found, fields).map(({ item }) => listedItem(item, user)),
    total: found.length,
  };
}

/** What is going on or still to come, the nearest first. Then what is over, the latest first. */
function nextEvents({ user, fields }: SignedInAsk) {
  const now = wallClock(Date.now());
  const events = itemsIn(boxFor(user, fields.objid), true)
    .filter((item) => item.type === 'planner')
    .filter((event) => maySee(user, event))
    .sort((one, other) => (one.start < other.start ? -1 : 1));
  // What has no hour takes its whole day.
  const isOver = ({ start, end }: (typeof events)[number]) =>
    (end > start ? end : start.replace('00:00:00', '23:59:59')) < now;
  const coming = events.filter((event) => !isOver(event));
  const over = events.filter(isOver).reverse();
  return pageOf([...coming, ...over], fields).map((event) => listedItem(event, user));
}

function searchable(item: StoredItem) {
  const texts = [
    item.description,
    'descr' in item && item.descr,
    'filename' in item && item.filename,
    item.type === 'blogging' && plainText(item.content),
    ...(item.type === 'task' ? [item.text, ...item.files.map(({ filename }) => filename)] : []),
  ];
  return { id: item.id, name: titleOf(item), descr: texts.filter(Boolean).join(' '), item };
}

/** By the states that the reader sees, all where none is asked for, and by names of people. */
function taskFilter({ user, fields }: SignedInAsk): Wanted {
  const states = taskStates.filter((state) => fields[state] === 'yes');
  const names = Object.entries(peopleOfTask).filter(([field]) => fields[field]);
  const holds = (name: string, sought: unknown) =>
    name.toLowerCase().includes(String(sought).trim().toLowerCase());
  return {
    fits: (item) =>
      item.type === 'task' &&
      (states.length === 0 || states.includes(taskState(item, user))) &&
      names.every(([field, nameIn]) => holds(nameIn(item), fields[field])),
  };
}
