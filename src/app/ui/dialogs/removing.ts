import { inject } from '@angular/core';

import { focusBeside } from '../focus-beside';
import { DialogBoxService } from './dialog-box-service';
import type { Removal } from './vn-removal';

/** For lists: asks before what a card shows goes. Tells whether it is gone; the keyboard goes on beside the card. */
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
