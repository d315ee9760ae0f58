import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { Sentiment } from '../../../../contract/reports';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { moods } from './moods';

/** A mood with its colour and icon, which are recognised faster than the word. */
@Component({
  selector: 'vn-mood',
  imports: [TranslatePipe, VnIcon],
  template: `
    @if (known(); as known) {
      <span [class]="mood()">
        <vn-icon [path]="known.icon" />
        {{ known.name | translate }}
      </span>
    } @else {
      {{ mood() }}
    }
  `,
  styleUrls: ['./moods.scss', './vn-mood.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMood {
  readonly mood = input.required<Sentiment>();

  /** `undefined` for an unknown mood, or if the recording was not analysed yet. */
  protected readonly known = computed(() => moods[this.mood()]);
}
