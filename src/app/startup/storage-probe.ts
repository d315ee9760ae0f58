const WARNING =
  'Your web browser does not support storing settings locally. In Safari, the most common cause of this is ' +
  'using "Private Browsing Mode". Some settings may not save or some features may not work properly for you.';

/**
 * Replaces `localStorage` and `sessionStorage` if the browser doesn't allow them. Values then last as long as the page,
 * which is enough to sign in and work.
 */
export function probeStorage(): void {
  const areWorking = (['localStorage', 'sessionStorage'] as const).map(probe);
  if (areWorking.includes(false)) {
    alert(WARNING);
  }
}

function probe(name: 'localStorage' | 'sessionStorage'): boolean {
  let stored: Storage | undefined;
  try {
    stored = window[name];
    stored.setItem(name, '1');
    stored.removeItem(name);
    return true;
  } catch {
    const values = new PageStorage(stored);
    Object.defineProperty(window, name, { value: values });
    // The browser may show this page again after its user has signed out in another one, which can't clear these values.
    addEventListener('pagehide', () => values.clear());
    return false;
  }
}

/** Storage in memory. Starts with the values that the browser had stored, if they can still be read. */
class PageStorage implements Storage {
  [name: string]: unknown;
  private readonly values = new Map<string, string>();

  constructor(stored?: Storage) {
    for (const key of Object.keys(stored ?? {})) {
      this.values.set(key, stored?.getItem(key) ?? '');
    }
  }

  get length(): number {
    return this.values.size;
  }

  clear(): void {
    this.values.clear();
  }

  getItem(key: string): string | null {
    return this.values.get(key) ?? null;
  }

  key(index: number): string | null {
    return [...this.values.keys()][index] ?? null;
  }

  removeItem(key: string): void {
    this.values.delete(key);
  }

  setItem(key: string, value: string): void {
    this.values.set(key, String(value));
  }
}
