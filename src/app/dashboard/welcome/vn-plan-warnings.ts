import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { QuotaStatus } from '../../core/quota-status';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';

/** Warns that a plan is used up, with a link to other plans if the user may choose one. */
@Component({
  selector: 'vn-plan-warnings',
  imports: [TranslatePipe],
  templateUrl: './vn-plan-warnings.html',
  styleUrl: './vn-plan-warnings.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlanWarnings {
  private readonly outsideStates = inject(OutsideStates);

  readonly space = input.required<QuotaStatus>();
  readonly members = input.required<QuotaStatus>();
  /**
   * Whether the warnings are about one box, not about everything that the user owns. Only the latter also prevents the
   * user from creating Oxels.
   */
  readonly isBox = input(false);
  readonly mayChange = input(true);
  /** Id of the organization that has the plan, or `undefined` for a person's own plan. */
  readonly organization = input<number>();

  protected readonly warnings = computed(() => {
    const tooMany = this.isBox() ? 'MISC.PLACES_EXCEEDED_BOX' : 'MISC.PLACES_EXCEEDED';
    const space = {
      EXCEED: 'MISC.SPACE_EXCEEDED',
      FULL: 'MISC.SPACE_FULL',
      WITHIN_LIMIT: undefined,
    } as const;
    const members = { EXCEED: tooMany, FULL: 'MISC.PLACES_FULL', WITHIN_LIMIT: undefined } as const;
    return [space[this.space()], members[this.members()]].filter((key) => key !== undefined);
  });

  protected openPlans(): void {
    const orgId = this.organization();
    if (orgId) {
      this.outsideStates.open('settings.organizations.pricing', { orgId });
    } else {
      this.outsideStates.open('settings.pricing');
    }
  }
}
