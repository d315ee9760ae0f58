/**
 * Local storage key of the expiry dates of all cached values: "key^date|key^date". The value that was stored last comes
 * last.
 */
const EXPIRATIONS = 'localStorageExpirations';

type Amount = Partial<Record<'minutes' | 'hours' | 'days' | 'months' | 'years', number>>;

/** Stores a text or a record until it expires, by default after one day. */
export function setCacheItem(key: string, value: string | object, expiry: Amount = { days: 1 }): void {
  const text = typeof value === 'string' ? value : JSON.stringify({ ...value, isJson: true });
  // Store the expiry date first: another window would delete a value that has none.
  setExpiration(key, after(new Date(), expiry));
  localStorage.setItem(key, text);
}

/** Returns the cached text or record. Deletes it if it has expired. */
export function getCacheItem<Value extends object>(key: string): Value | string | undefined {
  const text = localStorage.getItem(key);
  if (!text) {
    return undefined;
  }
  const date = getExpiration(key);
  if (!date || !(Date.now() <= date.getTime())) {
    localStorage.removeItem(key);
    return undefined;
  }
  return asRecord<Value>(text) ?? text;
}

function setExpiration(key: string, date: Date): void {
  writeEntries([...entries().filter(([name]) => name !== key), [key, date.toString()]]);
}

function getExpiration(key: string): Date | undefined {
  const all = entries();
  const entry = all.find(([name]) => name === key);
  if (!entry) {
    return undefined;
  }
  const date = new Date(entry[1]);
  if (Date.now() > date.getTime()) {
    writeEntries(all.filter((other) => other !== entry));
  }
  return date;
}

function entries(): [key: string, date: string][] {
  const list = localStorage.getItem(EXPIRATIONS);
  return (list ? list.split('|') : []).map((entry) => {
    const [key, date = ''] = entry.split('^');
    return [key, date];
  });
}

function writeEntries(list: [string, string][]): void {
  if (list.length === 0) {
    localStorage.removeItem(EXPIRATIONS);
  } else {
    localStorage.setItem(EXPIRATIONS, list.map((entry) => entry.join('^')).join('|'));
  }
}

function after(date: Date, { minutes = 0, hours = 0, days = 0, months = 0, years = 0 }: Amount): Date {
  date.setMinutes(date.getMinutes() + minutes);
  date.setHours(date.getHours() + hours);
  date.setDate(date.getDate() + days);
  date.setMonth(date.getMonth() + months);
  date.setFullYear(date.getFullYear() + years);
  return date;
}

function asRecord<Value extends object>(text: string): Value | undefined {
  try {
    const { isJson, ...value } = JSON.parse(text);
    return isJson ? (value as Value) : undefined;
  } catch {
    return undefined;
  }
}
