import type { MessageSearchSelection } from '../../stores/message-service';

/** How every search of messages begins. */
export const EVERYTHING: MessageSearchSelection = { search: '', content: true, person: true };
