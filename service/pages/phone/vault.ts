/** What the phone keeps for good. The client, which empties the storage of the page at sign-out, never looks here. */
const open = () => caches.open('phone');

export async function readKept(name: string): Promise<string | undefined> {
  const found = await (await open()).match(`/${name}`);
  return found?.text();
}

export async function keep(name: string, value: string): Promise<void> {
  await (await open()).put(`/${name}`, new Response(value));
}

export async function forget(name: string): Promise<void> {
  await (await open()).delete(`/${name}`);
}
