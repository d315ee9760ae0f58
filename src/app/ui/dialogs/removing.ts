import { inject } from '@angular/core';

import { focusBeside } from '../focus-beside';
import { DialogBoxService } from './dialog-box-service';
import type { Removal } from './vn-removal';

/**
 * Returns a function that asks for confirmation and removes an item of a list. It resolves to `true` if the item is
 * gone, and moves the focus to the element beside the item's card.
 */
export function removing(): (removal: Removal, card: Element) => Promise<boolean> {
  const dialogBoxService = inject(DialogBoxService);
  return async (removal, card) => {
    const restoreFocus = focusBeside(card);
    const isGone = await dialogBoxService.open(() => import('./vn-removal').then((m) => m.VnRemoval), {
      removal,
    });
    await restoreFocus();
    return isGone === true;
  };
}
