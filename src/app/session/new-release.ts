/** Milliseconds to wait for the page. It is only requested after another request has failed. */
const MAX_WAIT = 5000;

/** Name of the client's main script, which differs in every release. */
const mainScript = (page: ParentNode): string | null | undefined =>
  page.querySelector('script[type=module][src]')?.getAttribute('src');

/**
 * Whether a new release has replaced this one on the server. Code that this page hasn't loaded yet may then be gone, so
 * that only reloading the page helps.
 */
export async function hasNewRelease(): Promise<boolean> {
  try {
    const reply = await fetch(new URL('index.html', document.baseURI), {
      cache: 'no-store',
      signal: AbortSignal.timeout(MAX_WAIT),
    });
    const page = new DOMParser().parseFromString(await reply.text(), 'text/html');
    // Without the client's element, this is another page, such as an error or the login of a Wi-Fi network.
    return page.querySelector('vn-root') !== null && mainScript(page) !== mainScript(document);
  } catch {
    return false;
  }
}

/** Session storage key of the releases that this tab has left by `leaveRelease`. */
const LEFT = 'leftReleases';

/**
 * Opens a URL of the client in the new release. Returns `false` if this tab has tried that before, or can't remember it:
 * if a server or a cache still sends the old page, reloading could go on forever.
 */
export function leaveRelease(address: string): boolean {
  const release = String(mainScript(document));
  const left = sessionStorage.getItem(LEFT) ?? '';
  if (left.includes(release)) {
    return false;
  }
  sessionStorage.setItem(LEFT, `${left} ${release}`);
  // Without space in the browser's storage, the value is only in memory, and a reload would lose it.
  if (!(LEFT in sessionStorage)) {
    return false;
  }
  reload(address);
  return true;
}

/** Opens a URL of the client and loads all its files anew. */
export function reload(address = location.href): void {
  if (address === location.href) {
    location.reload();
  } else {
    location.assign(address);
  }
}
