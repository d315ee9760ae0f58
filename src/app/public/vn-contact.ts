/*
 * Sends a contact message, or a request to join, and leads the visitor on to `vontrelHome`. The
 * submit method reads the form's signals and runs three steps in order as one task of `sending`:
 * the request, a notice with the service's answer, and the navigation. If the request fails, the
 * rejection leaves the task and the other two steps are skipped.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';

import { LegalPages } from '../session/legal-pages';
import { StateRouter } from '../session/state-router';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { noticedSending } from '../ui/dialogs/noticed-sending';
import { VnControl } from '../ui/forms/vn-control';
import { VnField } from '../ui/forms/vn-field';
import { VnForm } from '../ui/forms/vn-form';
import { VnTick } from '../ui/forms/vn-tick';
import { AccountSrv } from './account-srv';
import { VnLeftPayments } from './payment/vn-left-payments';
import { VnSubmit } from './vn-submit';

@Component({
  selector: 'vn-contact',
  imports: [TranslatePipe, VnControl, VnField, VnForm, VnLeftPayments, VnSubmit, VnTick],
  templateUrl: './vn-contact.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnContact {
  private readonly accountSrv = inject(AccountSrv);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly legalPages = inject(LegalPages);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** Query parameter, present if the visitor wants to become a user of Vontrel. */
  readonly join = input<string>();

  /**
   * The presence of the parameter counts, not its value: `?join` gives an empty string, which
   * still means joining.
   */
  protected readonly joins = computed(() => this.join() !== undefined);
  protected readonly legal = computed(() => this.legalPages.of());
  protected readonly fname = signal('');
  protected readonly lname = signal('');
  protected readonly email = signal('');
  protected readonly phone = signal('');
  protected readonly subject = signal('');
  protected readonly comment = signal('');
  protected readonly newsletter = signal(false);
  protected readonly consent = signal(false);
  protected readonly sending = noticedSending();

  protected submitContactVNForm(): void {
    void this.sending.run(async (abortSignal) => {
      // Whitespace is removed from the phone number, so "02 123 45" is sent as "0212345". For a
      // visitor who joins, a fixed subject replaces whatever the `subject` signal holds.
      const { success } = await this.accountSrv.contact({
        fname: this.fname(),
        lname: this.lname(),
        email: this.email(),
        phone: this.phone().replace(/\s/g, ''),
        subject: this.joins() ? 'Want-to-join' : this.subject(),
        comment: this.comment(),
        newsletterCheck: this.newsletter(),
        consentCheck: this.consent(),
        cluster_id: 1,
      });
      const title = this.translations.get(this.joins() ? 'CONTACT_FORM.TITLE_JOINUS' : 'CONTACT_FORM.TITLE');
      // The abort signal is passed to the notice, not to the request above. A falsy result of the
      // notice keeps the visitor on this page.
      if (await this.dialogBoxService.showNotice({ title, message: success }, abortSignal)) {
        await this.stateRouter.go('vontrelHome', { home: 'login' });
      }
    });
  }
}
