import { ChangeDetectionStrategy, Component, model } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { timeZones } from './time-zones';

/**
 * Select field for a time zone, listed by places. A stored zone that isn't listed is kept until another one is chosen.
 */
@Component({
  selector: 'vn-time-zone, timezone',
  imports: [TranslatePipe, VnControl, VnField],
  template: `
    <vn-field [label]="'MISC.TIME_ZONE' | translate">
      <select [(vnControl)]="model">
        @for (place of zones; track place.label) {
          <option [value]="place.zone">{{ place.label }}</option>
        }
      </select>
    </vn-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTimeZone {
  readonly model = model.required<string>();

  protected readonly zones = timeZones;
}
