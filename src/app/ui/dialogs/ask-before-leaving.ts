import { DestroyRef, inject } from '@angular/core';

import { StateRouter } from '../../session/state-router';
import { Leaving } from './leaving';
import type { UnsavedWords } from './unsaved-words';

/**
 * For a form that is a page and no dialog: before another page takes its place, the user is asked. Addresses below `here`
 * belong to the same page. Hands back whether the user has left it.
 */
export function askBeforeLeaving(
  unsaved: UnsavedWords<object>,
  here: () => (string | number)[],
): () => boolean {
  const stateRouter = inject(StateRouter);
  const over = new AbortController();
  let isLeft = false;
  const stay = inject(Leaving).join(
    async () => stateRouter.staysBelow(here()) || (isLeft = await unsaved.mayDiscard(over.signal)),
  );
  inject(DestroyRef).onDestroy(() => {
    stay();
    over.abort();
  });
  return () => isLeft;
}
