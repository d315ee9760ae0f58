import { DestroyRef, inject } from '@angular/core';
import { PRIMARY_OUTLET, Router } from '@angular/router';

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
  const router = inject(Router);
  const over = new AbortController();
  let isLeft = false;
  const stay = inject(Leaving).join(
    async () => staysBelow(here(), router) || (isLeft = await unsaved.mayDiscard(over.signal)),
  );
  inject(DestroyRef).onDestroy(() => {
    stay();
    over.abort();
  });
  return () => isLeft;
}

/** Whether the way that is being taken ends at this address or below it. */
function staysBelow(address: (string | number)[], router: Router): boolean {
  const going = router.currentNavigation()?.extractedUrl.root.children[PRIMARY_OUTLET];
  return address.slice(1).every((word, at) => String(word) === going?.segments[at]?.path);
}
