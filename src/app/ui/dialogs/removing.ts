import { inject } from '@angular/core';

import { focusBeside } from '../focus-beside';
import { DialogBoxService } from './dialog-box-service';
import type { Removal } from './vn-removal';

/** For lists: asks before a thing goes from its card, and tells whether it is gone. The keyboard goes on beside it. */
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
