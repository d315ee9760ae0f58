import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';

import type { MorvikOnOffPair } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { ToasterService } from '../../../ui/toaster-service';
import type { MorvikSrv } from '../morvik-srv';
import { VnMorvikState } from '../vn-morvik-state';
import { OnOffLookup, PairValidation, canBecomeJob } from './pair-validation';

/**
 * Shows whether a pair of records, the start ("on") and the end ("off") of an operator's work, was made into a job. If
 * not, a button creates that job.
 */
@Component({
  selector: 'vn-pair-state',
  imports: [TranslatePipe, VnMorvikState],
  template: `
    @if (pair().on_off_validate) {
      <vn-morvik-state [verified]="true" />
    }
    @if (canBecomeJob(pair())) {
      <button
        type="submit"
        class="vn-button"
        [attr.aria-label]="('MORVIK.VALIDATE' | translate) + ': ' + name()"
        [attr.aria-disabled]="sending.underWay() || isDone() || null"
        (click)="validateUserOnOff()"
      >
        {{ 'MORVIK.VALIDATE' | translate }}
      </button>
    }
    @if (goodPieces(); as pieces) {
      <span>{{ 'MORVIK.PHRASE.EXTRA_6' | translate }}: {{ pieces }}</span>
    }
    @if (failure(); as failure) {
      <p role="alert">{{ failure.error }}</p>
    }
  `,
  styleUrl: './vn-pair-state.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPairState {
  private readonly pairValidation = inject(PairValidation);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  /** The pair that was validated last. Its button stays disabled until the reloaded list confirms the result. */
  private readonly done = signal<MorvikOnOffPair | undefined>(undefined);

  readonly pair = input.required<MorvikOnOffPair>();
  readonly name = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly lookUp = input.required<OnOffLookup>();

  protected readonly sending = backgroundSending(this.name);
  protected readonly failure = this.sending.failureUnless(() => this.pair().on_off_validate);
  protected readonly isDone = computed(() => this.done() === this.pair());
  /**
   * Number of good pieces, or empty if nobody has entered it. `good_pcs` is 0 in that case too, so check the second
   * entry of `extra`, which contains the same number.
   */
  protected readonly goodPieces = computed(() => {
    const { extra, good_pcs } = this.pair();
    return `${extra?.[1]?.value ?? ''}` && `${good_pcs}`;
  });
  protected readonly canBecomeJob = canBecomeJob;

  protected async validateUserOnOff(): Promise<void> {
    const pair = this.pair();
    if (this.isDone() || !canBecomeJob(pair)) {
      return;
    }
    let isJob = false;
    const validate = async () => {
      isJob = await this.pairValidation.run(pair, this.morvik(), this.lookUp());
      this.done.set(pair);
      if (!isJob) {
        // Use a toast, since the user may have left this page and would otherwise assume that the job exists.
        this.toasterService.failed(this.name(), this.translations.get('MORVIK.PAIR_CHANGED'));
      }
    };
    if ((await this.sending.run(validate)) && isJob) {
      this.toasterService.success(this.translations.get('MORVIK.CREATED'));
    }
  }
}
