import { Observable, auditTime, filter, merge, switchMap } from 'rxjs';

import type { Written } from '../../core/message-sync-service';
import { written } from '../../core/written';
import type { MessageStream } from '../../stores/message-stream';

/** Minimum time between two requests in milliseconds, however many messages are written. */
const REQUEST_INTERVAL = 300;

/** Returns the new messages that belong in a stream, separated into those of the user and those of others. */
export function writtenInto(stream: MessageStream): {
  own: Observable<Written>;
  others: Observable<unknown>;
} {
  const { own, others } = written();
  const listed = others.pipe(filter((message) => stream.mayHold(message)));
  /**
   * Whether a message surely belongs in the stream. Only the service knows that during a search, and for replies and
   * push notifications, which have no `upper_contexts`.
   */
  const isCertain = ({ upper_contexts }: Written) => !!upper_contexts && !stream.selection();
  return {
    // Leaves out replies, which have no `upper_contexts`: the card of the message shows the user's own replies already.
    own: own.pipe(filter((message) => !!message.upper_contexts && stream.mayHold(message))),
    others: merge(
      listed.pipe(filter(isCertain)),
      listed.pipe(
        filter((message) => !isCertain(message)),
        auditTime(REQUEST_INTERVAL),
        switchMap(() => stream.hasNewer()),
        filter((hasNewMessages) => hasNewMessages),
      ),
    ),
  };
}
