/*
 * Passes an attachment's own writable signals to the form instead of copies of their values. What
 * is written to them is therefore what `WebLink` checks and sends, with no step to hand it back.
 */
import { ChangeDetectionStrategy, Component, WritableSignal, input } from '@angular/core';

import { holdsWebAddress } from '../../../core/link-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnAddressField } from '../../../ui/forms/vn-address-field';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe } from '../../../ui/text/capital-pipe';

@Component({
  selector: 'vn-link',
  imports: [CapitalPipe, TranslatePipe, VnAddressField, VnControl, VnField],
  templateUrl: './vn-link.html',
  styleUrl: './vn-link.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLink {
  readonly attachment = input.required<Record<'link' | 'name', WritableSignal<string>>>();

  /**
   * A template can reach only members of its class, so the imported function becomes one.
   */
  protected readonly holdsWebAddress = holdsWebAddress;
}
