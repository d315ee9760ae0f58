import type { ItemContent } from '../../content/data';
import { idOf } from '../../people/first-data/people';
import { readItems } from './brought-items';

/** A message or reply. `ago` is its age in minutes when the seed data is created. */
export interface SeedReply {
  authorId: number;
  ago: number;
  content: string;
}

export interface SeedMessage extends SeedReply {
  boxId: number;
  /** Names of the groups that the message goes to. */
  to: readonly string[];
  /** Oldest first. */
  replies: readonly SeedReply[];
  items: readonly ItemContent[];
}

export const EVERYBODY = ['Amministratori', 'Membri', 'Ospiti'];
const USUAL_READERS = ['Amministratori', 'Membri'];

const MESSAGE = /^(\d+) (\w+) (\w+)(?: a ([^:]+))?: (.+)$/;
const REPLY = /^(\w+) (\w+): (.+)$/;

const MINUTES: Record<string, number> = { m: 1, h: 60, d: 24 * 60 };

/**
 * Parses the messages of the seed data. Each has its box, author and age, replies and attached items:
 *
 *     110 anna 2h15m a tutti: In box 110. Without "a ..." it goes to administrators and members. ¶ A new line.
 *       bruno 40m: A reply.
 *       + file What came with the message.pdf
 */
export const conversations = (text: string): SeedMessage[] =>
  text
    .trim()
    .split(/\n(?=\d)/)
    .map(readParagraph);

function readParagraph(paragraph: string): SeedMessage {
  const [first, ...below] = paragraph.trim().split(/\n */);
  const [, box, author, ago, to, content] = MESSAGE.exec(first)!;
  return {
    ...writtenBy(author, ago, content),
    boxId: Number(box),
    to: to === 'tutti' ? EVERYBODY : (to?.split(', ') ?? USUAL_READERS),
    replies: below.filter((line) => !line.startsWith('+')).map(readReply),
    items: below.filter((line) => line.startsWith('+')).flatMap(readItems),
  };
}

function readReply(line: string): SeedReply {
  const [, author, ago, content] = REPLY.exec(line)!;
  return writtenBy(author, ago, content);
}

const writtenBy = (author: string, ago: string, content: string): SeedReply => ({
  authorId: idOf(author),
  ago: minutes(ago),
  content: content.replace(/ ?¶ ?/g, '\n'),
});

/** Converts an age such as "2d5h30m" into minutes. */
const minutes = (ago: string): number =>
  [...ago.matchAll(/(\d+)([dhm])/g)].reduce((sum, [, count, unit]) => sum + Number(count) * MINUTES[unit], 0);
