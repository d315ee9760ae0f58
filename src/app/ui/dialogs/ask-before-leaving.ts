import { inject } from '@angular/core';
import { PRIMARY_OUTLET, Router } from '@angular/router';

import { Leaving } from './leaving';
import type { ProtectedInput } from './protected-input';

/**
 * Asks the user before navigation discards the unsaved input of a page. URLs below `here` belong to the same page and
 * need no question. Returns a function that tells whether the user has left the page.
 */
export function askBeforeLeaving(
  unsaved: ProtectedInput<object>,
  here: () => (string | number)[],
): () => boolean {
  const router = inject(Router);
  let isLeft = false;
  inject(Leaving).join(
    async (isSigningOut, over) =>
      staysBelow(here(), router) || (isLeft = isSigningOut || (await unsaved.mayDiscard(over))),
  );
  return () => isLeft;
}

/** Whether the current navigation leads to the given URL or below it. */
function staysBelow(address: (string | number)[], router: Router): boolean {
  const destination = router.currentNavigation()?.extractedUrl.root.children[PRIMARY_OUTLET];
  return address.slice(1).every((word, at) => String(word) === destination?.segments[at]?.path);
}
