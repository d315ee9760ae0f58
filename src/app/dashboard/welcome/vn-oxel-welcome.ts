/*
 * Gathers what the template of the user's own dashboard needs: the tenant choice, the counts in
 * `OxelFigures`, the plan and the invitations. It loads nothing by itself; the injected services
 * do so and expose their results as signals, from which the view updates.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { MY_OXELS, appWith } from '../../core/apps';
import { quotaStatus } from '../../core/quota-status';
import { OutsideStates } from '../../session/outside-states';
import { TenantChoice } from '../../session/tenant-choice';
import { TranslatePipe } from '../../startup/translate-pipe';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { fileSize } from '../../ui/text/file-size';
import { OxelFigures } from './oxel-figures';
import { PlcSynchronizer } from './plc-synchronizer';
import { VnFigure } from './vn-figure';
import { VnPlanWarnings } from './vn-plan-warnings';
import { VnTenantSwitch } from './vn-tenant-switch';
import { VnVontrelSummaryWelcomeText } from './vn-vontrel-summary-welcome-text';

/** Welcome text and the user's figures in the chosen brand or organization. */
@Component({
  selector: 'vn-oxel-welcome',
  imports: [TranslatePipe, VnFigure, VnPlanWarnings, VnTenantSwitch, VnVontrelSummaryWelcomeText],
  templateUrl: './vn-oxel-welcome.html',
  styleUrl: './heading.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOxelWelcome {
  private readonly outsideStates = inject(OutsideStates);

  /**
   * Holds the signal, not its present value, so the view follows a later switch.
   */
  protected readonly organizationId = inject(TenantChoice).organizationId;
  /**
   * Needs a provider in a parent. `VnTenantSwitch` looks for the same service, to reuse its
   * organizations.
   */
  protected readonly figures = inject(OxelFigures);
  /**
   * Stays `undefined` until the organizations are loaded, which `VnFigure` takes as not loaded
   * yet; an empty list gives 0.
   */
  protected readonly organizations = computed(() => this.figures.organizations.answer()?.length);
  protected readonly invSynchronizer = inject(InvSynchronizer);
  /**
   * There is no call of `follow` here, because `OxelFigures` already follows the plan while it
   * exists.
   */
  protected readonly plan = inject(PlcSynchronizer);
  protected readonly invitationsAddress = appAddress('', 'invitations');
  protected readonly oxelsAddress = appAddress('', appWith(MY_OXELS).uri);
  /**
   * Templates only reach members of the class, so imported functions need a field.
   */
  protected readonly fileSize = fileSize;
  protected readonly quotaStatus = quotaStatus;

  protected openOrganizations(): void {
    this.outsideStates.open('settings.organizations');
  }
}
