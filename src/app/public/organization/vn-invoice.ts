import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { VnControl, hasWords } from '../../ui/forms/vn-control';
import { VnCountryField } from '../../ui/forms/vn-country-field';
import { VnField } from '../../ui/forms/vn-field';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnVatField } from '../../ui/forms/vn-vat-field';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { InvoiceForm } from './invoice-form';

/** Who pays, and where the invoice goes: fields of the form around it. */
@Component({
  selector: 'vn-invoice',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnCountryField, VnField, VnTick, VnVatField],
  templateUrl: './vn-invoice.html',
  styleUrl: './vn-invoice.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvoice {
  private readonly translations = inject(Translations);

  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly form = new InvoiceForm();
  protected readonly hasWords = hasWords;

  /** As the service keeps them; none as long as something is missing. */
  readonly details = this.form.details;

  protected readonly needed = this.lacking('MISC.REQUIRED');
  protected readonly needsFirstname = this.lacking(
    'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.ORG_FIRSTNAME_COMMENT',
  );
  protected readonly needsSurname = this.lacking(
    'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.ORG_SURNAME_COMMENT',
  );
  protected readonly needsName = this.lacking(
    'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.ORG_NAME_COMMENT',
  );

  /** What is said of a field without text, and of one that holds only spaces. */
  private lacking(key: TextKey) {
    return computed(() => {
      const missing = this.translations.get(key);
      return { missing, unfit: missing };
    });
  }
}
