import { inject } from '@angular/core';
import { Router } from '@angular/router';

import { isBrowsersStep } from '../../session/browsers-step';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { Leaving } from '../../ui/dialogs/leaving';
import { UnsavedInput } from '../../ui/dialogs/unsaved-input';

/** Question before the user leaves a payment, since the card may have been charged already. */
const leaveQuestion = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.STAY',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.LEAVE',
} as const;

/** Asks before the user leaves the page during a payment: while `isOpen` is true, and `isPaid` is still false. */
export function stayWhilePaying(isOpen: () => boolean, isPaid: () => boolean): void {
  const dialogBoxService = inject(DialogBoxService);
  const router = inject(Router);
  const isUnfinished = () => isOpen() && !isPaid();
  inject(UnsavedInput).add(() =>
    isUnfinished() ? [{ kind: leaveQuestion.title, hasOwnQuestion: true }] : [],
  );
  inject(Leaving).join(
    async (isSigningOut, over) =>
      !isUnfinished() ||
      (await dialogBoxService.mayDiscard(over, leaveQuestion)) ||
      // If the payment was completed while the question was open, stay to show the receipt. Only signing out goes on,
      // and the browser's Back button: it leads to the list of plans, where the receipt is displayed, too.
      (isPaid() && (isSigningOut || isBrowsersStep(router))),
  );
}
