/*
 * Builds messages, replies and items from a text in a compact notation. Paragraphs are sorted and
 * numbered first, since the ids of replies and items derive from that of their message. The groups
 * passed in decide who can read a message, and their members who has seen it. A malformed line
 * throws.
 */
import { wallClock } from '../clock';
import { readItem } from './brought-items';
import { groupedBy } from './grouped-by';
import type { StoredGroup, StoredItem, StoredMessage, StoredReply } from './model';
import { idOf } from './people';

/**
 * Box, author, age, optional readers, content. Readers can't contain a colon, but the content can.
 */
const MESSAGE = /^(\d+) (\w+) (\w+)(?: a ([^:]+))?: (.+)$/;
const REPLY = /^(\w+) (\w+): (.+)$/;

const USUAL_READERS = 'Amministratori, Membri';
const EVERYBODY = 'Amministratori, Membri, Ospiti';

const MINUTES: Record<string, number> = { m: 1, h: 60, d: 24 * 60 };

/**
 * Reads what people wrote, and how long before the start:
 *
 *     110 anna 2h15m a tutti: In box 110. Without "a ..." it goes to administrators and members.
 *       bruno 40m: An answer.
 *       + file What came with the message.pdf
 */
export function conversations(
  text: string,
  groups: readonly StoredGroup[],
): { messages: StoredMessage[]; items: StoredItem[] } {
  // A message for a box without groups would fail in `readMessage`.
  const groupsByBox = groupedBy(groups, ({ boxId }) => boxId);
  // A line that starts with a digit opens a paragraph, so lines below it are indented. The newest
  // comes first and gets the highest id: of three messages, 1003, 1002 and 1001.
  const paragraphs = text
    .trim()
    .split(/\n(?=\d)/)
    .map((paragraph) => paragraph.trim().split(/\n */))
    .sort(([one], [other]) => minutesAgo(MESSAGE.exec(one)![3]) - minutesAgo(MESSAGE.exec(other)![3]))
    .map(([first, ...below], index, { length }) => ({
      id: 1000 + length - index,
      first,
      replies: below.filter((line) => !line.startsWith('+')),
      items: below.filter((line) => line.startsWith('+')),
    }));
  // The second item of message 1003 gets id 10031. An eleventh would get 10040, the id of the
  // first item of message 1004.
  return {
    messages: paragraphs.map(({ id, first, replies }) => readMessage(id, first, replies, groupsByBox)),
    items: paragraphs.flatMap(({ id, items }) =>
      items.map((line, index) => ({ ...readItem(line), id: id * 10 + index, messageId: id })),
    ),
  };
}

function readMessage(
  id: number,
  line: string,
  answers: readonly string[],
  groupsByBox: ReadonlyMap<number, StoredGroup[]>,
): StoredMessage {
  const [, box, author, ago, to = USUAL_READERS, content] = MESSAGE.exec(line)!;
  const boxId = Number(box);
  const names = (to === 'tutti' ? EVERYBODY : to).split(', ');
  // Numbered as written, then reversed: the last one written comes first.
  const replies = answers.map((answer, index) => readReply(id * 10 + index, answer)).reverse();
  const writers = [idOf(author), ...replies.map(({ authorId }) => authorId)];
  const readers = groupsByBox.get(boxId)!.filter(({ name }) => names.includes(name));
  // Somebody has seen what is older than their last look. For person 7 that was 11 hours ago, 660
  // minutes: a message of "2h15m", 135 minutes, is still new, one of "1d" is not.
  const lookedIn = readers.flatMap(({ members }) => members).filter((id) => minutesAgo(ago) > lastLook(id));
  return {
    id,
    boxId,
    authorId: idOf(author),
    date: dateOf(ago),
    content,
    groupIds: readers.map((group) => group.id),
    seenBy: [...new Set([...writers, ...lookedIn])],
    replies,
  };
}

function readReply(id: number, line: string): StoredReply {
  const [, author, ago, content] = REPLY.exec(line)!;
  return { id, authorId: idOf(author), date: dateOf(ago), content };
}

/** Of "2d5h30m". */
const minutesAgo = (ago: string): number =>
  [...ago.matchAll(/(\d+)([dhm])/g)].reduce((sum, [, count, unit]) => sum + Number(count) * MINUTES[unit], 0);

/**
 * Subtracts elapsed time before formatting, so a daylight-saving change in between does no harm.
 */
const dateOf = (ago: string): string => wallClock(Date.now() - minutesAgo(ago) * 60_000);

/** Everybody was here last at another time, up to a day ago, so that each has other messages still to see. */
const lastLook = (personId: number): number => ((personId * 5) % 24) * 60;
