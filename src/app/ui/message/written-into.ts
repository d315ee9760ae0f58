import { Observable, auditTime, filter, merge, switchMap } from 'rxjs';

import { Written, written } from '../../core/written';
import type { MessageStream } from '../../stores/message-stream';

/** However much is written at once, the service is asked only now and then. */
const PAUSE = 300;

/** What of all that is written belongs into a stream of messages. */
export function writtenInto(stream: MessageStream): {
  own: Observable<Written>;
  others: Observable<unknown>;
} {
  const { own, others } = written();
  const listed = others.pipe(filter((message) => stream.mayHold(message)));
  /** What was searched for, and where a reply or a push belongs, only the service knows. */
  const isCertain = ({ upper_contexts }: Written) => !!upper_contexts && !stream.selection();
  return {
    // One's own replies show themselves.
    own: own.pipe(filter((message) => !!message.upper_contexts && stream.mayHold(message))),
    others: merge(
      listed.pipe(filter(isCertain)),
      listed.pipe(
        filter((message) => !isCertain(message)),
        auditTime(PAUSE),
        switchMap(() => stream.hasNewer()),
        filter((isThere) => isThere),
      ),
    ),
  };
}
