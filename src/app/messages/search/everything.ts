import type { MessageSearchSelection } from '../../stores/message-service';

/** The search before the user has typed or chosen anything: it looks in texts and in names of authors. */
export const EVERYTHING: MessageSearchSelection = { search: '', content: true, person: true };
