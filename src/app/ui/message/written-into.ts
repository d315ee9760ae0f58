import { Observable, auditTime, filter, merge, switchMap } from 'rxjs';

import { Written, written } from '../../core/written';
import type { MessageStream } from '../../stores/message-stream';

/** However much is written at once, what was searched for is looked after only now and then. */
const PAUSE = 300;

/** What of all that is written belongs into a stream of messages. */
export function writtenInto(stream: MessageStream): {
  own: Observable<Written>;
  others: Observable<unknown>;
} {
  const { own, others } = written();
  const listed = others.pipe(filter((message) => stream.mayHold(message)));
  return {
    // One's own replies show themselves.
    own: own.pipe(filter((message) => !!message.upper_contexts && stream.mayHold(message))),
    others: merge(
      listed.pipe(filter(() => !stream.selection())),
      // Only the service knows whether it is what was searched for.
      listed.pipe(
        filter(() => !!stream.selection()),
        auditTime(PAUSE),
        switchMap(() => stream.hasNewer()),
        filter((isThere) => isThere),
      ),
    ),
  };
}
