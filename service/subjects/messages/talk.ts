import { refuse } from '../../requests/refusal';
import type { StoredBox } from '../boxes/data';
import { boxWithId } from '../boxes/tree';
import { belongsTo, groupsOf, peopleIn } from '../groups/membership';
import type { Person } from '../people/data';
import { messages } from './data';
import { messagesFor } from './reading';
import { writeMessage, writeReply } from './writing';

/** Settings for simulated users, who write messages by themselves. */
interface Talk {
  /** The user who watches: never writes, and belongs to every box in which the simulated users write. */
  listener?: Person;
  /** Id of the box to write in. Absent: all boxes that already have messages. */
  box?: number;
  /** Milliseconds between two messages. */
  every?: number;
  /** Number of messages. Absent: they go on until `endTalk`. */
  times?: number;
}

interface Place {
  box: StoredBox;
  writers: Person[];
}

const FIVE_SECONDS = 5000;

const remarks = [
  'Sono arrivate le viti giuste. Quelle sbagliate le ho regalate al vicino.',
  'Chi ha un minuto?',
  'Ho riguardato i tempi: ce la facciamo, ma senza pause lunghe. Se qualcuno ha dubbi lo dica oggi, perché domattina si parte e da lì in poi si può solo correre.',
  'Fatto!',
  'Domani piove. Meglio portare dentro tutto quello che teme l’acqua.',
  'Il caffè è finito.',
  'Ho trovato un errore nella terza pagina e uno, più bello, nella quarta.',
  'Mi serve una mano verso le quattro, bastano dieci minuti.',
  'Il cliente ha chiamato tre volte. Alla quarta rispondo io.',
  'Tutto a posto.\nManca solo la parte difficile.',
  'Qualcuno ha visto le chiavi?',
];

const answers = [
  'Ci penso io.',
  'Va bene!',
  'Sicuro?',
  'Grazie.',
  'Arrivo tra poco.',
  'Anche per me.',
  'Che ridere.',
];

let timer: NodeJS.Timeout | undefined;

/** Starts simulated users, who write messages by themselves. Stops those that were started before. */
export function startTalk(talk: Talk): void {
  endTalk();
  if (placesOf(talk).length === 0) {
    refuse('Qui nessun altro può scrivere messaggi.', 'Nobody else can write messages here.');
  }
  let turn = 0;
  timer = setInterval(() => {
    writeNext(placesOf(talk), turn);
    turn += 1;
    if (turn === talk.times) {
      endTalk();
    }
  }, talk.every ?? FIVE_SECONDS);
}

export function endTalk(): void {
  clearInterval(timer);
}

/**
 * Writes one message, each time by another person in another box. Every fourth time, that person first replies to the
 * latest message.
 */
function writeNext(places: readonly Place[], turn: number): void {
  const place = places[turn % places.length];
  if (!place) {
    return;
  }
  const { box, writers } = place;
  const author = writers[turn % writers.length];
  const [latest] = messagesFor(author, box);
  if (turn % 4 === 3 && latest) {
    writeReply(author, { msgid: latest.id, content: answers[turn % answers.length] });
  }
  const to = groupsOf(box.id).filter(({ active }) => active);
  writeMessage(author, { objid: box.id, to, content: remarks[turn % remarks.length] });
}

/**
 * Boxes to write in, with the people who may do so. Recomputed for each message, since either may have been removed.
 */
function placesOf({ listener, box }: Talk): Place[] {
  const talkedIn = () => (listener ? messagesFor(listener) : messages.all).map(({ boxId }) => boxId);
  return [...new Set(box === undefined ? talkedIn() : [Number(box)])]
    .map(boxWithId)
    .filter((found) => found !== undefined)
    .filter((found) => !listener || belongsTo(listener, found))
    .map((found) => ({
      box: found,
      writers: peopleIn(groupsOf(found.id)).filter((person) => person !== listener),
    }))
    .filter(({ writers }) => writers.length > 0);
}
