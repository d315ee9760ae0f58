import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { ProviderType } from '../../../../contract/store';
import { Auth } from '../../../session/auth';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnTick } from '../../../ui/forms/vn-tick';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { lacksAuthority } from '../seller-gaps';
import type { SellerFields } from '../seller-words';

/** Whether a person sells or an organization, and by what right the user acts for that. */
@Component({
  selector: 'vn-seller-type',
  imports: [CapitalPipe, TranslatePipe, VnTick],
  templateUrl: './vn-seller-type.html',
  styleUrl: './vn-seller-type.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerType {
  private readonly user = inject(Auth).user;

  readonly fields = input.required<SellerFields>();

  protected readonly types = [
    { type: 'PERSONAL', name: 'NOUNS.PERSONAL' },
    { type: 'ORGANIZATION', name: 'INSIDE_PAGE.SUMMARY_OXEL.ORGANIZATION_TXT' },
  ] as const;
  protected readonly lacksAuthority = lacksAuthority;

  /** Whoever comes back to the other one finds its title again. */
  protected choose(chosen: ProviderType): void {
    const { type, title, otherTitle } = this.fields();
    const [former, next] = [title(), otherTitle()];
    type.set(chosen);
    title.set(next);
    otherTitle.set(former);
  }

  /** Whoever represents the organization need not write their own name. */
  protected represent(isRepresentative: boolean): void {
    const { isRepresentative: tick, rep_firstname, rep_surname } = this.fields();
    const own = [this.user()!.name, this.user()!.surname];
    const none = ['', ''];
    const [before, after] = isRepresentative ? [none, own] : [own, none];
    tick.set(isRepresentative);
    if (rep_firstname() === before[0] && rep_surname() === before[1]) {
      rep_firstname.set(after[0]);
      rep_surname.set(after[1]);
    }
  }
}
