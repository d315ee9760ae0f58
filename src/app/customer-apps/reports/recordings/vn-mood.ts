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

  /** Nobody may have listened to it yet. */
  protected readonly known = computed(() => moods[this.mood()]);
}
