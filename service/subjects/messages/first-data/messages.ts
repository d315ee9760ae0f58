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
import { SeedReply, SeedMessage, conversations } from './conversations';
import { deliveries } from './deliveries';
import { dogTalk } from './dog-talk';
import { lecture } from './lecture';
import { talkAtWork } from './talk-at-work';
import { talkElsewhere } from './talk-elsewhere';
import { talkInClass } from './talk-in-class';
import { talkOnSite } from './talk-on-site';
import { workWeek } from './work-week';

interface FirstMessages {
  /** Newest first. */
  messages: StoredMessage[];
  items: StoredItem[];
}

/**
 * Distance between the ids of two messages. Their replies and items use the ids in between, so a message with many
 * items takes several steps.
 */
const ID_STEP = 10;

/** Messages of the last weeks are created anew at each reset, with dates relative to that moment. */
const RECENT_WEEKS = 4;

/** Older messages. They are created only once, and keep their dates at every reset. */
const past = once(() => {
  const { messages, items } = numbered(
    [...dogTalk(), ...conversations(talkOnSite), ...deliveries(RECENT_WEEKS, 100)],
    0,
  );
  return { messages, items, countAnew: countingFromHere() };
});

/** All messages at the start. Recent ones get dates relative to the latest reset. */
export const firstMessages = kept((): FirstMessages => {
  const { messages, items, countAnew } = past();
  countAnew();
  const today = conversations(talkAtWork + workWeek + talkElsewhere + talkInClass);
  const recent = numbered(
    [...today, ...deliveries(0, RECENT_WEEKS), ...plannedTasks(), lecture()],
    messages[0].id,
  );
  return { messages: [...recent.messages, ...messages], items: [...recent.items, ...items] };
});

function numbered(all: readonly SeedMessage[], lastId: number): FirstMessages {
  const groupsByBox = groupedBy(firstGroups(), ({ boxId }) => boxId);
  const newestFirst = all.toSorted((one, other) => one.ago - other.ago);
  let next = lastId + ID_STEP;
  const withIds = newestFirst
    .toReversed()
    .map((seed) => {
      const id = next;
      next += ID_STEP * Math.ceil((seed.items.length + 1) / ID_STEP);
      return { seed, id };
    })
    .reverse();
  return {
    messages: withIds.map(({ seed, id }) => message(id, seed, groupsByBox.get(seed.boxId)!)),
    items: withIds.flatMap(({ seed, id }) =>
      seed.items.map((item, index) => ({ ...item, id: id + index + 1, messageId: id })),
    ),
  };
}

/** Names each field, because object spread takes twice as long for the thousands of messages. */
function message(id: number, seed: SeedMessage, groups: readonly StoredGroup[]): StoredMessage {
  const { boxId, authorId, ago, content, to, replies } = seed;
  const readers = groups.filter(({ name }) => to.includes(name));
  const recentReaders = readers.flatMap(({ members }) => members).filter((person) => ago > lastLook(person));
  const people = [authorId, ...replies.map((reply) => reply.authorId), ...recentReaders];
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

const answer = (id: number, { authorId, ago, content }: SeedReply): StoredReply => ({
  id,
  authorId,
  date: dateOf(ago),
  content,
});

const dateOf = (ago: number): string => wallClock(Date.now() - ago * 60_000);

/**
 * Minutes since a person last read messages. They differ from person to person, so that not everybody has the same
 * unread messages.
 */
const lastLook = (personId: number): number => ((personId * 5) % 24) * 60;
