const A_SECOND = 1000;

/** Where this script came from: the page may be of another origin. */
const { origin } = new URL(import.meta.url);

export async function newRegistration(): Promise<string> {
  const reply = await fetch(`${origin}/push/registrations`, { method: 'POST' });
  if (!reply.ok) {
    throw new Error(`No registration: ${reply.status}`);
  }
  return reply.text();
}

/** Hands on what is pushed to a registration, for as long as it is wanted: `receive` tells. */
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
