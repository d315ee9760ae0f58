import { DestroyRef, WritableSignal, inject } from '@angular/core';

/** Sets a shared signal until the calling component is destroyed, unless another one has set it since. */
export function setUntilDestroyed<Value>(shared: WritableSignal<Value | undefined>, value: Value): void {
  shared.set(value);
  inject(DestroyRef).onDestroy(() => shared.update((latest) => (latest === value ? undefined : latest)));
}
