import { WritableSignal, effect, signal } from '@angular/core';

import { readStored } from './stored';

/** For a view: how its user wants it, which this browser remembers until they sign out. */
export function keptSignal<Value>(key: string, first: Value): WritableSignal<Value> {
  const kept = signal(readStored<Value>(key) ?? first);
  effect(() => {
    const value = kept();
    if (value !== (readStored<Value>(key) ?? first)) {
      localStorage.setItem(key, JSON.stringify(value));
    }
  });
  return kept;
}
