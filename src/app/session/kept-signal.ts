import { WritableSignal, effect, signal } from '@angular/core';

import { readStored } from './stored';
import type { Defaults } from './with-defaults';

/** A setting of a view that this browser remembers until the session ends. */
export function keptSignal<Value>(key: string, first: Value): WritableSignal<Value> {
  const read = () => readStored<Value>(key, first as Defaults<Value>);
  const kept = signal(read() ?? first);
  effect(() => {
    const value = kept();
    if (value !== (read() ?? first)) {
      localStorage.setItem(key, JSON.stringify(value));
    }
  });
  return kept;
}
