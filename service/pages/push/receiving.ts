const A_SECOND = 1000;

/** Origin of this script, which may differ from the page's. */
const { origin } = new URL(import.meta.url);

export async function newRegistration(): Promise<string> {
  const reply = await fetch(`${origin}/push/registrations`, { method: 'POST' });
  if (!reply.ok) {
    throw new Error(`No registration: ${reply.status}`);
  }
  return reply.text();
}

/**
 * Calls `receive` with each push to a registration, until `receive` returns `false`. Reconnects after a lost
 * connection.
 */
export function receivePushes(registration: string, receive: (payload: unknown) => Promise<boolean>): void {
  const socket = new WebSocket(`${origin.replace('http', 'ws')}/live/app/push`);
  let isWanted = true;
  socket.onopen = () =>
    socket.send(JSON.stringify({ event: 'pusher:subscribe', data: { channel: `push-${registration}` } }));
  socket.onmessage = async ({ data: text }) => {
    const { event, data } = JSON.parse(text);
    if (event === 'app_event' && !(await receive(JSON.parse(data)))) {
      isWanted = false;
      socket.close();
    }
  };
  socket.onclose = () => {
    if (isWanted) {
      setTimeout(() => receivePushes(registration, receive), A_SECOND);
    }
  };
}
