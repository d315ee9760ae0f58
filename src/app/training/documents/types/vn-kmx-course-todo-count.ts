import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { mdiDownload } from '@mdi/js';
import { map, merge } from 'rxjs';

import type { DocType } from '../../../../contract/training';
import { appAddress } from '../../../core/app-address';
import { DOCUMENTS, appWith } from '../../../core/apps';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { OpenTrainingIds } from '../../open-training-ids';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { savingReports } from '../stats/saving-reports';
import { askedSearch, choiceOf, searchFor } from '../stats/stats-search';
import { DocTypeNews } from './doc-type-news';
import { KmxCourseTodoCountService } from './kmx-course-todo-count-service';

/** Number of people who still need a document of one type, with a link to them and a button to download their list. */
@Component({
  selector: 'vn-kmx-course-todo-count',
  imports: [RouterLink, TranslatePipe, VnIcon, VnLoading],
  template: `
    @let title = docType().title;
    @if (count.failure() || count.answer() === undefined) {
      <vn-loading class="line" [hasOtherWay]="true" [of]="count" (retried)="counting.again.next()" />
    } @else if (count.answer()) {
      <a
        [routerLink]="stats()"
        [queryParams]="query()"
        [attr.aria-label]="('PHRASE.LABEL_8041' | translate) + ': ' + count.answer() + ', ' + title"
        >{{ count.answer() }}</a
      >
      <button
        type="button"
        class="vn-icon-button"
        [attr.aria-label]="('TRAINING.REPORT' | translate) + ': ' + title"
        [attr.aria-disabled]="reports.underWay() || null"
        (click)="saveReport()"
      >
        <vn-icon [path]="download" />
      </button>
    } @else {
      -
    }
  `,
  styleUrl: './vn-kmx-course-todo-count.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCourseTodoCount {
  protected readonly counting = inject(KmxCourseTodoCountService);
  private readonly open = inject(KmxCoursesSynchService);
  private readonly appIds = inject(OpenTrainingIds);

  /** The count is loaded again whenever this object is replaced. */
  readonly docType = input.required<DocType>();
  /** Download token for the report. */
  readonly token = input.required<string>();

  protected readonly count = new Loading<number>();
  protected readonly reports = savingReports(() => this.docType().title);
  protected readonly stats = computed(() =>
    appAddress(this.appIds.context_id, appWith(DOCUMENTS).uri, 'stats'),
  );
  /** Search for everybody who still needs a document of this type. */
  private readonly search = computed(() => searchFor(this.docType()));
  protected readonly query = computed(() => ({
    category: this.open.categoryId(),
    ...choiceOf(this.search()).filters,
  }));
  protected readonly download = mdiDownload;

  constructor() {
    const docTypeNews = inject(DocTypeNews);
    // Doc types can renew each other, so load this count again after any doc type was changed or deleted.
    const news = toSignal(merge(docTypeNews.on('changed'), docTypeNews.on('deleted')).pipe(map(() => ({}))));
    effect(() => {
      news();
      const docType = this.docType();
      untracked(() => this.count.ask((abortSignal) => this.counting.getUpdateCount(docType, abortSignal)));
    });
    this.counting.again.pipe(takeUntilDestroyed()).subscribe(() => {
      if (this.count.failure()) {
        void this.count.retry();
      }
    });
  }

  protected saveReport(): void {
    // The report always needs a day, but `askedSearch` only adds one when searching for renewals.
    const search = { ...askedSearch(this.search()), expiry_on: this.search().expiry_by };
    const category = this.open.categoryId()!;
    this.reports.save({ search, category, token: this.token(), isOfCount: true });
  }
}
