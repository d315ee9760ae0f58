/*
 * Shows a notice about the privacy policy, with the legal pages that belong to the current brand.
 * Finishing removes the pending consent info and then tells the parent to close the dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';

import { Auth } from '../session/auth';
import { LegalPages } from '../session/legal-pages';
import { OutsideStates } from '../session/outside-states';
import { TenantChoice } from '../session/tenant-choice';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnDialog } from '../ui/dialogs/vn-dialog';

@Component({
  selector: 'vn-consent-dialog',
  imports: [TranslatePipe, VnDialog],
  templateUrl: './vn-consent-dialog.html',
  styleUrl: './vn-consent-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnConsentDialog {
  private readonly auth = inject(Auth);
  private readonly legalPages = inject(LegalPages);
  private readonly outsideStates = inject(OutsideStates);
  private readonly brand = inject(TenantChoice).brand;

  readonly closed = output<unknown>();

  /**
   * Computed from the brand signal, so the pages follow if the brand changes while the dialog is
   * open.
   */
  protected readonly legal = computed(() => this.legalPages.of(this.brand()));

  /**
   * Marks the new privacy policy as seen, so that this notice doesn't open again. Closing the dialog in any way is
   * enough.
   */
  protected finish(): void {
    this.auth.removeConsentInfo();
    this.closed.emit(undefined);
  }

  protected openSettings(): void {
    // Neither removes the consent info nor emits `closed`; both are left to finish().
    this.outsideStates.open('settings.privacySettings');
  }
}
