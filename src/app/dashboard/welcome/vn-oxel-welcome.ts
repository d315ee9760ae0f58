import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { MY_OXELS, appWith } from '../../core/apps';
import { formatDay } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { quotaStatus } from '../../core/quota-status';
import { Auth } from '../../session/auth';
import { StateRouter } from '../../session/state-router';
import { TenantChoice } from '../../session/tenant-choice';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { PlcSynchronizer } from '../../stores/plc-synchronizer';
import { fileSize } from './file-size';
import { OxelFigures } from './oxel-figures';
import { VnFigure } from './vn-figure';
import { VnPlanWarnings } from './vn-plan-warnings';
import { VnTenantSwitch } from './vn-tenant-switch';
import { VnVontrelSummaryWelcomeText } from './vn-vontrel-summary-welcome-text';

/** Greets the user, and says what is theirs in the brand or organization in whose name they work. */
@Component({
  selector: 'vn-oxel-welcome',
  imports: [TranslatePipe, VnFigure, VnPlanWarnings, VnTenantSwitch, VnVontrelSummaryWelcomeText],
  templateUrl: './vn-oxel-welcome.html',
  styleUrl: './heading.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOxelWelcome {
  private readonly stateRouter = inject(StateRouter);
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  protected readonly user = inject(Auth).user;
  protected readonly organizationId = inject(TenantChoice).organizationId;
  protected readonly figures = inject(OxelFigures);
  protected readonly organizations = computed(() => this.figures.organizations.answer()?.length);
  protected readonly invSynchronizer = inject(InvSynchronizer);
  protected readonly plan = inject(PlcSynchronizer);
  protected readonly today = computed(() => formatDay(this.now(), this.lang()));
  protected readonly invitationsAddress = appAddress('', 'invitations');
  protected readonly oxelsAddress = appAddress('', appWith(MY_OXELS).uri);
  protected readonly fileSize = fileSize;
  protected readonly quotaStatus = quotaStatus;

  protected openOrganizations(): void {
    void this.stateRouter.openOutside('settings.organizations');
  }
}
