import type { AppEvent } from '../../src/contract/live';
import { sendLiveOnce } from '../live';
import { boxWithId } from '../subjects/boxes/tree';
import type { StoredMessage, StoredReply } from '../subjects/messages/data';
import { readersOf } from '../subjects/messages/reading';
import { Person, personWithId } from '../subjects/people/data';
import { Device, devicesOf } from './devices';

interface PushText {
  title: string;
  message: string;
  type?: AppEvent['event_type'];
}

interface Pushed extends Pick<Device, 'registration_id' | 'device_type'> {
  payload: object;
}

const KEPT = 2000;
const LONGEST = 160;
let pushed: Pushed[] = [];

export const latestPushes = (): readonly Pushed[] => pushed;

export function forgetPushes(): void {
  pushed = [];
}

/** Pushes a new message or reply to everybody who can read it, except its author. */
export function pushWritten(type: PushText['type'], written: StoredReply, message: StoredMessage): void {
  const author = personWithId(written.authorId);
  const text: PushText = {
    title: `${author.name} ${author.surname}, ${boxWithId(message.boxId)!.name}`,
    message: shortened(written.content),
    type,
  };
  for (const reader of readersOf(message)) {
    if (reader !== author) {
      push(reader, text);
    }
  }
}

/** Pushes to each device of a person, through the live channel of that device. */
export function push(person: Person, text: PushText): void {
  for (const { registration_id, device_type } of devicesOf(person)) {
    const payload = device_type === 'BROWSER' ? forBrowser(text) : forPhone(text);
    pushed.push({ registration_id, device_type, payload });
    // All windows of a browser listen to the same channel, but only one of them may show the push.
    sendLiveOnce(`push-${registration_id}`, payload);
  }
  pushed.splice(0, pushed.length - KEPT);
}

const forBrowser = ({ title, message }: PushText) => ({ data: { title, message } });

const forPhone = ({ title, message, type }: PushText) => ({
  message,
  additionalData: { titleMobile: title, type },
});

/**
 * Puts the text on one line, cut between two words, and removes the " @mail" at its end, which requests an e-mail too.
 */
function shortened(content: string): string {
  const text = content
    .replace(/ @mail$/, '')
    .replace(/\s+/g, ' ')
    .trim();
  return text.length > LONGEST ? `${text.slice(0, LONGEST).replace(/\s+\S*$/, '')}…` : text;
}
