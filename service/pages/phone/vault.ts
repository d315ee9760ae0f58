/** Permanent storage of the phone. The client clears the page's storage at sign-out, but not this cache. */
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
