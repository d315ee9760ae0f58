import type Pusher from 'pusher-js';
import { firstValueFrom, fromEventPattern, map, merge, timer } from 'rxjs';

import type { Settings } from '../startup/environment-globals';

/**
 * Milliseconds without any event until the connection is tested, and the time that the test may take. A dead connection
 * is noticed after both. Shorter times would end living ones on slow networks and busy devices.
 */
const LONGEST_SILENCE = 15_000;
/** Like `LONGEST_SILENCE`, when the user returns to the page and expects to see what is new. */
const SHORT_SILENCE = 5000;

/** Connects to the channel provider or, if `PUSHER_ADDRESS` is set, to another server with the same protocol. */
export async function connect({ PUSHER_KEY, PUSHER_ADDRESS }: Settings): Promise<Pusher> {
  const { default: Client } = await import('pusher-js');
  const usual = { cluster: 'eu', activityTimeout: LONGEST_SILENCE, pongTimeout: LONGEST_SILENCE };
  if (!PUSHER_ADDRESS) {
    return new Client(PUSHER_KEY, { ...usual, forceTLS: true });
  }
  const { protocol, hostname, port, pathname } = new URL(PUSHER_ADDRESS);
  return new Client(PUSHER_KEY, {
    ...usual,
    forceTLS: protocol === 'wss:',
    wsHost: hostname,
    wsPort: Number(port || 80),
    wssPort: Number(port || 443),
    wsPath: pathname,
    enabledTransports: ['ws'],
  });
}

/** Whether anything arrives soon after a question to the server. */
export function answers({ connection }: Pusher): Promise<boolean> {
  const arrived = fromEventPattern(
    (take) => connection.bind('message', take),
    (take) => connection.unbind('message', take),
  );
  const isAlive = merge(arrived.pipe(map(() => true)), timer(SHORT_SILENCE).pipe(map(() => false)));
  const answer = firstValueFrom(isAlive);
  connection.send_event('pusher:ping', {});
  return answer;
}
