import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { ProviderType } from '../../../contract/store';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnTick } from '../../ui/forms/vn-tick';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import type { SellerFields } from './seller-words';

/** Whether a person sells or an organization, and by what right the user acts for that. */
@Component({
  selector: 'vn-seller-type',
  imports: [CapitalPipe, TranslatePipe, VnTick],
  templateUrl: './vn-seller-type.html',
  styleUrl: './vn-seller-type.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerType {
  readonly fields = input.required<SellerFields>();

  protected readonly types = [
    { type: 'PERSONAL', name: 'NOUNS.PERSONAL' },
    { type: 'ORGANIZATION', name: 'INSIDE_PAGE.SUMMARY_OXEL.ORGANIZATION_TXT' },
  ] as const;

  /** Whoever comes back to the other one finds its title again. */
  protected choose(chosen: ProviderType): void {
    const { type, title, otherTitle } = this.fields();
    const [former, next] = [title(), otherTitle()];
    type.set(chosen);
    title.set(next);
    otherTitle.set(former);
  }
}
