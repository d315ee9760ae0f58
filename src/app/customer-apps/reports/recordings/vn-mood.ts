import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { Sentiment } from '../../../../contract/reports';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { moods } from './moods';

/** A word that one knows by its colour and its face, before reading it. */
@Component({
  selector: 'vn-mood',
  imports: [TranslatePipe, VnIcon],
  template: `
    <span [class]="mood()">
      <vn-icon [path]="shown().icon" />
      {{ shown().name | translate }}
    </span>
  `,
  styleUrls: ['./moods.scss', './vn-mood.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMood {
  readonly mood = input.required<Sentiment>();

  protected readonly shown = computed(() => moods[this.mood()]);
}
