import { wallClock } from '../../../clock';
import { groupedBy } from '../../../data/grouped-by';
import { kept } from '../../../data/kept';
import { once } from '../../../data/once';
import type { StoredItem } from '../../content/data';
import type { StoredGroup } from '../../groups/data';
import { firstGroups } from '../../groups/first-data/groups';
import { plannedTasks } from '../../tasks/first-data/task-templates';
import type { StoredMessage, StoredReply } from '../data';
import { countingFromHere } from './brought-tasks';
import { Said, SaidInBox, conversations } from './conversations';
import { deliveries } from './deliveries';
import { dogTalk } from './dog-talk';
import { lecture } from './lecture';
import { talkAtWork } from './talk-at-work';
import { talkElsewhere } from './talk-elsewhere';
import { talkInClass } from './talk-in-class';
import { talkOnSite } from './talk-on-site';
import { workWeek } from './work-week';

interface Told {
  /** Newest first. */
  messages: StoredMessage[];
  items: StoredItem[];
}

/** Between two messages there is room for the ids of replies. What came with the first may need more. */
const ID_STEP = 10;

/** What was written since then counts from each reset. */
const RECENT_WEEKS = 4;

/** What happened long ago stays the same at every reset. */
const past = once(() => {
  const { messages, items } = told(
    [...dogTalk(), ...conversations(talkOnSite), ...deliveries(RECENT_WEEKS, 100)],
    0,
  );
  return { messages, items, countAnew: countingFromHere() };
});

/** The rest always happened just now. */
export const firstMessages = kept((): Told => {
  const { messages, items, countAnew } = past();
  countAnew();
  const today = conversations(talkAtWork + workWeek + talkElsewhere + talkInClass);
  const recent = told(
    [...today, ...deliveries(0, RECENT_WEEKS), ...plannedTasks(), lecture()],
    messages[0].id,
  );
  return { messages: [...recent.messages, ...messages], items: [...recent.items, ...items] };
});

function told(all: readonly SaidInBox[], lastId: number): Told {
  const groupsByBox = groupedBy(firstGroups(), ({ boxId }) => boxId);
  const newestFirst = all.toSorted((one, other) => one.ago - other.ago);
  let next = lastId + ID_STEP;
  const withIds = newestFirst
    .toReversed()
    .map((said) => {
      const id = next;
      next += ID_STEP * Math.ceil((said.items.length + 1) / ID_STEP);
      return { said, id };
    })
    .reverse();
  return {
    messages: withIds.map(({ said, id }) => message(id, said, groupsByBox.get(said.boxId)!)),
    items: withIds.flatMap(({ said, id }) =>
      said.items.map((item, index) => ({ ...item, id: id + index + 1, messageId: id })),
    ),
  };
}

/** Field by field: there are thousands at each start, and spreading them takes twice as long. */
function message(id: number, said: SaidInBox, groups: readonly StoredGroup[]): StoredMessage {
  const { boxId, authorId, ago, content, to, replies } = said;
  const readers = groups.filter(({ name }) => to.includes(name));
  const lookedIn = readers.flatMap(({ members }) => members).filter((person) => ago > lastLook(person));
  const people = [authorId, ...replies.map((reply) => reply.authorId), ...lookedIn];
  return {
    id,
    boxId,
    authorId,
    date: dateOf(ago),
    content,
    groupIds: readers.map((group) => group.id),
    seenBy: people.filter((person, index) => people.indexOf(person) === index),
    replies: replies.map((reply, index) => answer(id + index + 1, reply)).reverse(),
  };
}

const answer = (id: number, { authorId, ago, content }: Said): StoredReply => ({
  id,
  authorId,
  date: dateOf(ago),
  content,
});

const dateOf = (ago: number): string => wallClock(Date.now() - ago * 60_000);

/** Everybody was here last at another time, up to a day ago, so that each has other messages still to see. */
const lastLook = (personId: number): number => ((personId * 5) % 24) * 60;
