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
import { Sending } from '../../../core/sending';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { ToasterService } from '../../../ui/toaster-service';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { TrainingScope } from '../../training-scope';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { DocTypeNews } from './doc-type-news';
import { KmxCourseTodoCountService, todoKind } from './kmx-course-todo-count-service';

/** How many people still need a document of one type. It leads to them, and saves a list of them. */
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
        [queryParams]="search()"
        [attr.aria-label]="('PHRASE.LABEL_8041' | translate) + ': ' + count.answer() + ', ' + title"
        >{{ count.answer() }}</a
      >
      <button
        type="button"
        class="vn-icon-button"
        [attr.aria-label]="('TRAINING.REPORT' | translate) + ': ' + title"
        [attr.aria-disabled]="saving.underWay() || null"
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
  private readonly scope = inject(TrainingScope);
  private readonly toasterService = inject(ToasterService);

  /** Read or changed anew, it is counted anew. */
  readonly docType = input.required<DocType>();
  /** Opens the report. */
  readonly token = input.required<string>();

  protected readonly count = new Loading<number>();
  protected readonly saving = new Sending(({ error }) =>
    this.toasterService.failed(this.docType().title, error),
  );
  protected readonly stats = computed(() =>
    appAddress(this.scope.context_id, appWith(DOCUMENTS).uri, 'stats'),
  );
  protected readonly search = computed(() => ({
    category: this.open.categoryId(),
    filter_course_todo: todoKind(this.docType()),
    filter_course_id: this.docType().id,
  }));
  protected readonly download = mdiDownload;

  constructor() {
    const docTypeNews = inject(DocTypeNews);
    // Who has a first issue needs its updates: what becomes of one doc type may count for another.
    const news = toSignal(merge(docTypeNews.on('changed'), docTypeNews.on('deleted')).pipe(map(() => ({}))));
    effect(() => {
      news();
      const docType = this.docType();
      untracked(() => this.count.ask((left) => this.counting.getUpdateCount(docType, left)));
    });
    this.counting.again.pipe(takeUntilDestroyed()).subscribe(() => {
      if (this.count.failure()) {
        void this.count.retry();
      }
    });
  }

  protected saveReport(): void {
    void this.saving.run(async () => {
      const { id } = this.open.category()!;
      const name = await this.counting.saveReport(this.docType(), id, this.token());
      if (name) {
        this.toasterService.done('MISC.SAVED', name);
      }
    });
  }
}
