/*
 * Embeds the report of an item once the component has rendered, unless `hindrance` gives a reason
 * not to. `showing` runs the request and supplies the abort signal that ends the embedding. Errors
 * of the report service are turned into a `RequestFailure` on the way.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';

import type { ContentItem, ReportAccess } from '../../../../contract/attachments';
import { Loading } from '../../../core/loading';
import type { RequestFailure } from '../../../session/failure-styles';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnLoading } from '../../../ui/vn-loading';
import { VnNoPreview } from '../slides/vn-no-preview';
import { embedReport } from './embed-report';
import { hindrance } from './hindrance';

/** Error of the report service or of its library. */
type Reason = Partial<Record<'message' | 'detailedMessage', string>>;

/** A business report, embedded from the report service. */
@Component({
  selector: 'vn-report',
  imports: [TranslatePipe, VnLoading, VnNoPreview],
  templateUrl: './vn-report.html',
  styleUrls: ['../slides/slide.scss', './vn-report.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReport {
  readonly item = input.required<ContentItem>();

  private readonly viewer = inject(ENVIRONMENT_GLOBALS).REPORT_VIEWER;
  private readonly translations = inject(Translations);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  /**
   * Computed separately, so that a new item with the same access object doesn't embed the report
   * again.
   */
  private readonly access = computed(() => this.item().pbi);

  /**
   * Inside the function, `hindrance` is the imported function, since the field is only reachable
   * through `this`.
   */
  protected readonly hindrance = computed(() => hindrance(this.access(), this.viewer));
  protected readonly showing = new Loading<void>();

  constructor() {
    // Runs after rendering, when the element `place` exists.
    afterRenderEffect(() => {
      const access = this.access();
      if (access && !this.hindrance()) {
        void this.showing.ask((abortSignal) => this.show(access, abortSignal));
      }
    });
  }

  private async show(access: ReportAccess, abortSignal: AbortSignal): Promise<void> {
    // Untracked, so that a change of the title alone doesn't restart the report.
    const { title } = untracked(this.item);
    await embedReport(this.place().nativeElement, { ...access, title }, abortSignal).catch(
      (reason?: Reason) => {
        // After a timeout `embedReport` rejects without a reason, so the general message is used.
        // `||` also skips empty texts, so `{ detailedMessage: '', message: 'Expired' }` gives
        // "Expired".
        const error =
          reason?.detailedMessage || reason?.message || this.translations.get('NOTIFICATIONS.ON_ERROR');
        throw { error } satisfies RequestFailure;
      },
    );
  }
}
