import type Pusher from 'pusher-js';
import {
  Observable,
  defer,
  filter,
  firstValueFrom,
  fromEventPattern,
  map,
  merge,
  retry,
  switchMap,
  timer,
} from 'rxjs';

import type { Settings } from '../startup/environment-globals';

type Connection = Pusher['connection'];

/**
 * Milliseconds of silence after which the connection is tested, and the time that the answer may take. The library itself
 * notices a dead connection only after two and a half minutes.
 */
const LONGEST_SILENCE = 15_000;
/** Milliseconds that the answer may take if the user has just returned, and expects to see what is new. */
const SHORT_SILENCE = 5000;
/** Milliseconds after which the other request counts as lost: without a network, browsers wait for minutes. */
const LONGEST_REQUEST = 15_000;
/** Milliseconds until the test begins anew after a lost request, which proves nothing. */
const PAUSE = 5000;

/** Connects to the channel provider or, if `PUSHER_ADDRESS` is set, to another server with the same protocol. */
export async function connect(settings: Settings): Promise<Pusher> {
  const { default: Client } = await import('pusher-js');
  const client = new Client(settings.PUSHER_KEY, options(settings));
  const { connection } = client;
  merge(heard(connection, 'message'), heard(connection, 'state_change'))
    .pipe(
      switchMap(() =>
        timer(LONGEST_SILENCE).pipe(
          filter(() => connection.state === 'connected'),
          switchMap(() => silence(connection, LONGEST_SILENCE)),
        ),
      ),
    )
    .subscribe(() => reconnect(client));
  return client;
}

export function reconnect(client: Pusher): void {
  client.disconnect();
  client.connect();
}

/** Tests whether the connection is alive. */
export const answers = ({ connection }: Pusher): Promise<boolean> =>
  firstValueFrom(
    merge(
      heard(connection, 'message').pipe(map(() => true)),
      silence(connection, SHORT_SILENCE).pipe(map(() => false)),
    ),
  );

function options({ PUSHER_ADDRESS }: Settings): ConstructorParameters<typeof Pusher>[1] {
  if (!PUSHER_ADDRESS) {
    return { cluster: 'eu', forceTLS: true };
  }
  const { protocol, hostname, port, pathname } = new URL(PUSHER_ADDRESS);
  return {
    cluster: 'eu',
    forceTLS: protocol === 'wss:',
    wsHost: hostname,
    wsPort: Number(port || 80),
    wssPort: Number(port || 443),
    wsPath: pathname,
    enabledTransports: ['ws'],
  };
}

const heard = (connection: Connection, event: 'message' | 'state_change'): Observable<unknown> =>
  fromEventPattern(
    (take) => connection.bind(event, take),
    (take) => connection.unbind(event, take),
  );

/**
 * Asks the server for any answer, and emits if none arrives. A busy device or a slow network only delays it, so wait for
 * the answer to another request as well.
 */
const silence = (connection: Connection, longest: number): Observable<unknown> =>
  defer(() => {
    connection.send_event('pusher:ping', {});
    return timer(longest);
  }).pipe(
    switchMap(() => {
      const signal = AbortSignal.timeout(LONGEST_REQUEST);
      return fetch(document.baseURI, { method: 'HEAD', cache: 'no-store', signal });
    }),
    retry({ delay: PAUSE }),
  );
