/*
 * Editor for the URL, name and app of a `Report`, whose signals hold the input, so the component
 * keeps no copy of it.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import { OutsideStates } from '../../../session/outside-states';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnAddressField } from '../../../ui/forms/vn-address-field';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnLoading } from '../../../ui/vn-loading';
import type { Report } from './report';
import { leadsToReport } from './report-address';

@Component({
  selector: 'vn-powerbi',
  imports: [TranslatePipe, VnAddressField, VnControl, VnField, VnLoading],
  templateUrl: './vn-powerbi.html',
  styleUrls: ['../web-link/vn-link.scss', './vn-powerbi.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPowerbi {
  private readonly outsideStates = inject(OutsideStates);

  /**
   * `Report` refers to this class as its editor. Importing just its type here avoids a circular
   * import at run time.
   */
  readonly attachment = input.required<Report>();

  /**
   * A template can reach members of its component, but not imported functions.
   */
  protected readonly leadsToReport = leadsToReport;

  protected myApps(): void {
    this.outsideStates.open('settings.myApps');
  }
}
