import { ChangeDetectionStrategy, Component, booleanAttribute, input, signal } from '@angular/core';

import type { InvoiceKey, ProfileField } from '../../../contract/billing';

/** Who pays, and where the invoice goes: fields of the form around it. */
@Component({
  selector: 'vn-invoice',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvoice {
  readonly disabled = input(false, { transform: booleanAttribute });

  /** As the service keeps them; none as long as something is missing. */
  readonly details = signal<readonly ProfileField<InvoiceKey>[] | undefined>(undefined).asReadonly();
}
