import type { AppEvent } from '../../../src/contract/live';
import { sendLive } from '../../live';
import { pushWritten } from '../../push/pushes';
import { boxWithId, pathTo } from '../boxes/tree';
import { groupsOf, mayInvite, peopleIn } from '../groups/membership';
import type { StoredInvitation } from '../invitations/data';
import { Person, people } from '../people/data';
import type { StoredMessage, StoredReply } from './data';
import { readersOf } from './reading';

/**
 * Live channel of a person. For names that start with "private-", the client's library would request an authorisation.
 */
export const channelOf = ({ uid }: Person): string => `updates-${uid}`;

export function announceMessage(message: StoredMessage): void {
  notify(readersOf(message), {
    event_type: 'new-message',
    user_id: message.authorId,
    upper_contexts: pathTo(boxWithId(message.boxId)!).map(({ id }) => String(id)),
  });
  pushWritten('new-message', message, message);
}

export function announceReply(message: StoredMessage, reply: StoredReply): void {
  notify(readersOf(message), {
    event_type: 'reply-message',
    user_id: reply.authorId,
    message_id: String(message.id),
  });
  pushWritten('reply-message', reply, message);
}

/** Tells the invited people, and everybody who may invite to the same boxes, that these invitations have changed. */
export function announceInvitations(changed: readonly StoredInvitation[]): void {
  const addresses = new Set(changed.map(({ email }) => email));
  const boxes = new Set(changed.map(({ boxId }) => boxWithId(boxId)!));
  const inviting = [...boxes].flatMap((box) =>
    peopleIn(groupsOf(box.id)).filter((one) => mayInvite(one, box)),
  );
  notify([...people.all.filter(({ email }) => addresses.has(email)), ...inviting], {
    event_type: 'invitation',
  });
}

function notify(readers: readonly Person[], event: AppEvent): void {
  for (const person of new Set(readers)) {
    sendLive(channelOf(person), event);
  }
}
