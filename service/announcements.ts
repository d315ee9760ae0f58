import type { AppEvent } from '../src/contract/live';
import { groupsOf, peopleIn, personWithId } from './data/membership';
import { readersOf } from './data/messages';
import { ADMINISTRATORS, Person, StoredMessage, StoredReply } from './data/model';
import { boxWithId, pathTo } from './data/tree';
import { sendLive } from './live';

/** The live channel of a person. "private-" in front would make the client's library ask for a permission. */
export const channelOf = ({ uid }: Person): string => `updates-${uid}`;

export function announceMessage(message: StoredMessage): void {
  tell(readersOf(message), {
    event_type: 'new-message',
    user_id: message.authorId,
    upper_contexts: pathTo(boxWithId(message.boxId)!).map(({ id }) => String(id)),
  });
}

export function announceReply(message: StoredMessage, reply: StoredReply): void {
  tell(readersOf(message), {
    event_type: 'reply-message',
    user_id: reply.authorId,
    message_id: String(message.id),
  });
}

/** Something about an invitation has changed, for whoever was invited and for those who may invite there. */
export function announceInvitation(toId: number, boxId: number): void {
  const inviting = peopleIn(groupsOf(boxId).filter(({ category }) => category === ADMINISTRATORS));
  tell([personWithId(toId), ...inviting], { event_type: 'invitation' });
}

function tell(people: readonly Person[], event: AppEvent): void {
  for (const person of new Set(people)) {
    sendLive(channelOf(person), event);
  }
}
