const WARNING =
  'Your web browser does not support storing settings locally. In Safari, the most common cause of this is ' +
  'using "Private Browsing Mode". Some settings may not save or some features may not work properly for you.';

type StorageName = 'localStorage' | 'sessionStorage';

/** Values that the browser refuses to store. */
const refusedValues = {
  localStorage: new Map<string, string>(),
  sessionStorage: new Map<string, string>(),
};

/**
 * Replaces `localStorage` and `sessionStorage`, so that writing to them never fails. Values that the browser refuses,
 * because it forbids storing or has no space left, last as long as the page, which is enough to sign in and work.
 */
export function probeStorage(): void {
  const handedOver: Partial<typeof refusedValues> | undefined = history.state?.refusedValues;
  const areWorking = (['localStorage', 'sessionStorage'] as const).map((name) => {
    handedOver?.[name]?.forEach((value, key) => refusedValues[name].set(key, value));
    return replace(name);
  });
  if (handedOver) {
    history.replaceState(null, '');
  } else if (areWorking.includes(false)) {
    alert(WARNING);
  }
}

/** Loads `address` in place of this page. What the browser refuses to store, such as the session, is handed over. */
export function loadAnew(address: string): void {
  history.replaceState({ refusedValues }, '', address);
  location.reload();
}

function replace(name: StorageName): boolean {
  const storage = lenient(find(name), refusedValues[name]);
  Object.defineProperty(window, name, { value: storage });
  storage.setItem(name, '1');
  const isWorking = name in storage;
  storage.removeItem(name);
  return isWorking;
}

/** Returns the browser's own storage, or an empty object if the browser forbids even to read it. */
function find(name: StorageName): Partial<Storage> {
  try {
    window[name].removeItem(name);
    return window[name];
  } catch {
    return {};
  }
}

/**
 * Returns a storage that keeps in `refused` what `stored` refuses. Only its methods know these values: the operator `in` and
 * `Object.keys` tell what the browser itself has stored.
 */
function lenient(stored: Partial<Storage>, refused: Map<string, string>): Storage {
  const keys = () => [...Object.keys(stored), ...refused.keys()];
  const members: Storage = {
    get length() {
      return keys().length;
    },
    key: (index) => keys()[index] ?? null,
    getItem: (key) => refused.get(key) ?? stored.getItem?.(key) ?? null,
    setItem: (key, value) => {
      refused.delete(key);
      try {
        // Writing the same value again could fail on a full disk, and remove what is stored.
        if (stored.getItem?.(key) !== value) {
          (stored as Storage).setItem(key, value);
        }
      } catch {
        // Remove the old value, which would come back when the page is reloaded.
        stored.removeItem?.(key);
        refused.set(key, String(value));
      }
    },
    removeItem: (key) => {
      refused.delete(key);
      stored.removeItem?.(key);
    },
    clear: () => {
      refused.clear();
      stored.clear?.();
    },
  };
  // The browser may show this page again after its user has signed out in another one, which can't clear these values.
  addEventListener('pagehide', () => refused.clear());
  addEventListener('storage', ({ key, storageArea }) => {
    if (storageArea === stored) {
      // Another window has stored something newer, such as its session, or has removed everything.
      (key === null ? [...refused.keys()] : [key]).forEach((changed) => refused.delete(changed));
    }
  });
  return new Proxy(stored, {
    get: (_, name) => Reflect.get(name in members ? members : stored, name),
  }) as Storage;
}
