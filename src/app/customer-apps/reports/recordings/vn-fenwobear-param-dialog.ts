import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';

import type { AudioDetail, AudioRecord } from '../../../../contract/reports';
import { Loading } from '../../../core/loading';
import type { AppIds } from '../../../core/open-app-ids';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnLoading } from '../../../ui/vn-loading';
import { recordingTime } from './recording-time';
import { VnFenwoService } from './vn-fenwo-service';
import { VnMood } from './vn-mood';
import { VnRecordingPlayer } from './vn-recording-player';

const SCORES = [
  { mood: 'POSITIVE', name: 'PHRASE.LABEL_8075', field: 'sentiment_positive' },
  { mood: 'NEUTRAL', name: 'PHRASE.LABEL_8076', field: 'sentiment_neutral' },
  { mood: 'MIXED', name: 'PHRASE.LABEL_8077', field: 'sentiment_mixed' },
  { mood: 'NEGATIVE', name: 'PHRASE.LABEL_8078', field: 'sentiment_negative' },
] as const;

/**
 * Dialog with a recording, its text and its details. While these are loading, it shows what the row of the table
 * contains.
 */
@Component({
  selector: 'vn-fenwobear-param-dialog',
  imports: [TranslatePipe, VnDialog, VnLoading, VnMood, VnRecordingPlayer],
  templateUrl: './vn-fenwobear-param-dialog.html',
  styleUrls: ['./moods.scss', './vn-fenwobear-param-dialog.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFenwobearParamDialog implements OnInit {
  private readonly recordings = inject(VnFenwoService);

  readonly row = input.required<AudioRecord>();
  readonly appIds = input.required<AppIds>();
  readonly closed = output<unknown>();

  protected readonly details = new Loading<AudioDetail>();
  protected readonly title = computed(() => `${this.row().section}/${this.row().content}`);
  protected readonly scores = computed(() => {
    const details = this.details.answer();
    const scores = SCORES.map((score) => ({ ...score, value: details?.[score.field] }));
    // The scores of the four moods add up to 1 or to 100. Calculate the share of each mood from this sum.
    const whole = scores.reduce((sum, { value }) => sum + Number(value ?? 0), 0);
    return scores.map((score) => ({ ...score, share: (100 * Number(score.value ?? 0)) / (whole || 1) }));
  });
  protected readonly time = recordingTime;

  ngOnInit(): void {
    void this.details.ask(() => this.recordings.getAudioDetail(this.row().id, this.appIds()));
  }
}
