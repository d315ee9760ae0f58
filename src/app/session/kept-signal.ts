import { WritableSignal, effect, signal } from '@angular/core';

import { readStored } from './stored';

/** A setting of a view that this browser remembers until the session ends. */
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
