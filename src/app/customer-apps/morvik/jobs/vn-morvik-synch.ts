/*
 * Asks the server to start the transfer and shows the times of the last request and of its
 * completion. Two separate states drive the template: `asking` for the request that the user
 * sends, and `last` for the times. The times are loaded when the panel is created, after a request
 * was sent or has failed, and when the user presses the update button. Nothing polls the server,
 * so a finished transfer becomes visible only with one of these loads.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';

import type { MorvikSynch } from '../../../../contract/morvik';
import { formatDateTime, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { MorvikSrv } from '../morvik-srv';

/**
 * Lets the user start the transfer of the jobs to the customer's management system, which takes a while. Shows when
 * that was last requested and done.
 */
@Component({
  selector: 'vn-morvik-synch',
  imports: [CapitalPipe, TranslatePipe, VnLoading],
  template: `
    <p>
      {{ 'MORVIK.SYNCH_CLICK' | translate }} <b>{{ 'MORVIK.SYNCH_VIEW' | translate }}</b>
      {{ 'MORVIK.SYNCH_CLICK_AFTER' | translate }}
    </p>
    @if (asking.failure(); as failure) {
      <p role="alert">{{ failure.error }}</p>
    }
    <button
      type="submit"
      class="vn-button"
      [attr.aria-disabled]="asking.underWay() || null"
      (click)="requestManualSynch()"
    >
      @if (asking.underWay()) {
        <span class="vn-spinner"></span>
      }
      {{ 'MORVIK.SYNCH_VIEW' | translate }}
    </button>
    @let synch = last.answer();
    @if (last.failure() || !synch) {
      <vn-loading class="line" [of]="last" />
    } @else if (synch.requested_on) {
      <div role="status">
        <p>{{ 'MORVIK.SYNCH_ASKED' | translate }} {{ timeOf(synch.requested_on) }}</p>
        @if (synch.synched_on) {
          <p>{{ 'MORVIK.SYNCH_DONE' | translate }} {{ timeOf(synch.synched_on) }}</p>
        }
      </div>
      <button type="button" class="vn-button quiet" (click)="getLastSynchRequest()">
        {{ 'VERBS.UPDATE' | translate | capital }}
      </button>
    }
    <button type="button" class="vn-button quiet" (click)="closed.emit()">
      {{ 'MORVIK.PHRASE.CANCEL' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: 0.75rem;
      // Keep the panel narrower than the screen of a phone, with a margin on both sides.
      max-width: 16rem;
      padding: 0.5rem 1rem;
      font: var(--mat-sys-body-medium);
    }

    p {
      margin: 0;
    }

    [role='alert'] {
      color: var(--mat-sys-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikSynch {
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly translations = inject(Translations);

  readonly closed = output();

  /**
   * The template checks the failure of this before its answer, so after a failed update
   * `vn-loading` takes the place of the times.
   */
  protected readonly last = new Loading<MorvikSynch>();
  /** Reports a failure even if the panel was closed during the request. */
  protected readonly asking = backgroundSending(() => this.translations.get('MORVIK.SYNCH'));

  constructor() {
    // This needs no inputs, so it can already run in the constructor, before the first rendering.
    this.getLastSynchRequest();
  }

  /**
   * Reads the language on each call from the template, so the displayed times follow a change of
   * language.
   */
  protected readonly timeOf = (text: string): string =>
    formatDateTime(readTime(text), this.translations.lang());

  protected getLastSynchRequest(): void {
    // `ask` receives a function instead of a promise, so the request is created by `Loading`,
    // which also holds the outcome for the template.
    void this.last.ask(() => this.morvikSrv.getLastManualSynchRequest());
  }

  /**
   * The button is marked with `aria-disabled` only, which keeps it focusable but doesn't stop
   * clicks. A click during a request therefore still arrives here and is passed on to
   * `asking.run`.
   */
  protected async requestManualSynch(): Promise<void> {
    const isAsked = await this.asking.run(() => this.morvikSrv.requestManualSynch());
    // After a lost response, the time of the last request shows whether this one has arrived.
    if (isAsked || this.asking.failure()) {
      // Without a success and without a failure there is nothing new to show, so the times are
      // left as they are.
      this.getLastSynchRequest();
    }
  }
}
