import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { ProviderType } from '../../../../contract/store';
import { Auth } from '../../../session/auth';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnTick } from '../../../ui/forms/vn-tick';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { lacksAuthority } from '../seller-gaps';
import type { SellerFields } from '../seller-values';

/** Choice between person and organization. For an organization, the user confirms their authority to act for it. */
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

  /**
   * Switches between person and organization. Each has a title of its own, which returns when the user switches back.
   */
  protected choose(chosen: ProviderType): void {
    const { type, title, otherTitle } = this.fields();
    const [former, next] = [title(), otherTitle()];
    type.set(chosen);
    title.set(next);
    otherTitle.set(former);
  }

  /**
   * Called by the checkbox "I am the legal representative". Fills in the user's own name, or removes it. Another name
   * that the user has typed stays.
   */
  protected represent(isRepresentative: boolean): void {
    const { isRepresentative: checkbox, rep_firstname, rep_surname } = this.fields();
    const ownName = [this.user()!.name, this.user()!.surname];
    const noName = ['', ''];
    const [before, after] = isRepresentative ? [noName, ownName] : [ownName, noName];
    checkbox.set(isRepresentative);
    if (rep_firstname() === before[0] && rep_surname() === before[1]) {
      rep_firstname.set(after[0]);
      rep_surname.set(after[1]);
    }
  }
}
