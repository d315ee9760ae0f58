import { inject } from '@angular/core';

import { focusBeside } from '../focus-beside';
import { DialogBoxService } from './dialog-box-service';
import type { Removal } from './vn-removal';

/** For lists: removes what stands in a card, after a question. Tells whether it is gone; the keyboard goes on beside it. */
export function removing(): (removal: Removal, card: Element) => Promise<boolean> {
  const dialogBoxService = inject(DialogBoxService);
  return async (removal, card) => {
    const goOn = focusBeside(card);
    const isGone = await dialogBoxService.open(() => import('./vn-removal').then((m) => m.VnRemoval), {
      removal,
    });
    await goOn();
    return isGone === true;
  };
}
