/*
 * Lists the doc types page by page, and lets the user narrow the list to some of them. The filter
 * is a single string of ids in the choice of `list`: `narrow` writes it, and `chosen` turns it
 * back into names for display. Whenever the list needs rows, it calls `find`, which also picks up
 * the download token that the reply may bring. Edits made in dialogs reach the rows through
 * `DocTypeNews`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mdiCertificateOutline, mdiClose, mdiFilterVariant } from '@mdi/js';

import type { DocType } from '../../../../contract/training';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { sameId } from '../../../core/ids';
import { ListQuery, ListReply, PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../../ui/focus-beside';
import { VnTick } from '../../../ui/forms/vn-tick';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import type { Pickable } from '../../../ui/picker/pickable';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnRowMenu } from '../../../ui/table/vn-row-menu';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { DayPipe } from '../../../ui/text/day-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { OpenTrainingIds } from '../../open-training-ids';
import { KmxCoursesService } from '../kmx-courses-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { endOfYear } from '../stats/stats-search';
import { DocTypeDialogs } from './doc-type-dialogs';
import { DocTypeNews } from './doc-type-news';
import { VnKmxCourseTodoCount } from './vn-kmx-course-todo-count';

/** Table of the doc types in the open category, with their validity and the number of people who still need them. */
@Component({
  selector: 'vn-kmx-course-app',
  imports: [
    CapitalPipe,
    DayPipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnIcon,
    VnKmxCourseTodoCount,
    VnRowMenu,
    VnTable,
    VnTick,
  ],
  templateUrl: './vn-kmx-course-app.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/tab.scss', './vn-kmx-course-app.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCourseApp {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly kmxCoursesService = inject(KmxCoursesService);
  protected readonly lang = inject(Translations).lang;

  protected readonly dialogs = inject(DocTypeDialogs);
  protected readonly open = inject(KmxCoursesSynchService);
  /**
   * `courses` must be the same name here, in `chosen` and in `narrow`, since the filter is found
   * by it.
   */
  protected readonly list = new PagedList<DocType>((query) => this.find(query), {
    by: 'id',
    order: 'asc',
    perPage: 25,
    filterNames: ['courses'],
  });
  /** Doc types that the list is filtered by. While their names are loading, "#" and the id are displayed instead. */
  protected readonly chosen = computed<readonly Pickable[]>(() =>
    String(this.list.choice().filters?.['courses'] ?? '')
      .split(',')
      .filter(Boolean)
      .map((id) => {
        // The filter holds ids as strings, hence `sameId` instead of `===`. If only doc type 3,
        // "Safety", is known, the filter "3,8" gives the names "Safety" and "#8". An empty filter
        // splits into one empty string, which `filter(Boolean)` has removed before this point.
        const known = this.open.docTypes.known()?.find((docType) => sameId(docType.id, id));
        return { id, name: known?.title ?? `#${id}` };
      }),
  );
  /** Download token for reports. If a response contains none, the previous token is kept. */
  protected readonly token = signal('');
  protected readonly lastDay = endOfYear();
  /**
   * Creating a formatter is costly compared with using it, so the rows share one until the
   * language changes.
   */
  private readonly years = computed(
    () => new Intl.NumberFormat(this.lang(), { style: 'unit', unit: 'year', unitDisplay: 'long' }),
  );
  protected readonly icons = { docTypes: mdiCertificateOutline, remove: mdiClose, search: mdiFilterVariant };

  constructor() {
    // Both calls need `list`, which exists by now because fields are initialized before the body
    // of the constructor. The category is given as a function, so that it can be read later than
    // here.
    keepChoiceInAddress(this.list, 'courses', () => ({ category: this.open.categoryId() }));
    inject(DocTypeNews).keepInStep(this.list);
  }

  /**
   * In English, 1 becomes "1 year" and 3 becomes "3 years".
   */
  protected validity({ expires_in }: DocType): string {
    return this.years().format(expires_in);
  }

  protected async openSearch(): Promise<void> {
    const load = () => import('./vn-doc-type-search').then((m) => m.VnDocTypeSearch);
    // The result is `undefined` after cancelling, which leaves the filter alone. An empty list is
    // truthy, so completing the dialog without picks removes the filter.
    const wanted = await this.dialogBoxService.open(load, { chosen: this.chosen() });
    if (wanted) {
      this.narrow(wanted);
    }
  }

  /** Removes a doc type from the filter. The focus stays near the removed button. */
  protected takeAway(docType: Pickable): void {
    // Has to run before the filter changes, while the button that has the focus is still on the
    // page.
    const goOn = focusBeside();
    // Compares objects, not ids, so `docType` must come from the current `chosen()`, as it does
    // when the template passes it.
    this.narrow(this.chosen().filter((other) => other !== docType));
    void goOn();
  }

  private narrow(wanted: readonly Pickable[]): void {
    // Without doc types this is an empty string, which `chosen` reads as no filter.
    void this.list.filterBy({ courses: wanted.map(({ id }) => id).join(',') });
  }

  private async find(query: ListQuery): Promise<ListReply<DocType>> {
    // The category must be known before the list asks for its first page, or this line throws.
    const category = this.open.category()!.id;
    const reply = await this.kmxCoursesService.getCoursesPage(query, category, this.appIds.copy());
    // With `||`, an empty token counts as missing too.
    this.token.update((before) => reply.access_token_download || before);
    return { data: reply.items, total: reply.total };
  }
}
