import { DestroyRef, inject } from '@angular/core';
import { Router } from '@angular/router';

import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { Leaving } from '../../ui/dialogs/leaving';
import { isBrowsersStep } from './browsers-step';

/** Asked before the page of a payment is left: its card may have been charged by then. */
const unfinished = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.STAY',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.LEAVE',
} as const;

/** Nobody leaves a payment by a slip before it `isPaid`, from when it `isOpen`. */
export function stayWhilePaying(isOpen: () => boolean, isPaid: () => boolean): void {
  const dialogBoxService = inject(DialogBoxService);
  const leaving = inject(Leaving);
  const router = inject(Router);
  const isUnfinished = () => isOpen() && !isPaid();
  const over = new AbortController();
  const release = leaving.hold(isUnfinished);
  const stay = leaving.join(
    async () =>
      !isUnfinished() ||
      (await dialogBoxService.mayDiscard(over.signal, unfinished)) ||
      // Paid meanwhile: the step back only leaves the plans behind, and the receipt stays in sight.
      (isPaid() && isBrowsersStep(router)),
  );
  inject(DestroyRef).onDestroy(() => {
    release();
    stay();
    over.abort();
  });
}
