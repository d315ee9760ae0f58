import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiChartBoxOutline, mdiDownload } from '@mdi/js';

import type { EmployeeStatsRow } from '../../../../contract/training';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnSearchField } from '../../../ui/search/vn-search-field';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { itemName } from '../../registry/item-name';
import { VnFilter } from '../../../ui/filters/vn-filter';
import { VnFilterDay } from '../../../ui/filters/vn-filter-day';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { PersonCoverage } from './person/person-coverage';
import { savingReports } from './saving-reports';
import { choicesFor } from './stats-choices';
import { StatsList } from './stats-list';
import { StatsSearch, isComplete, searchBy } from './stats-search';

/**
 * Columns with numbers, from left to right. On a phone, a column with `rest` is hidden until the user opens the row.
 */
const FIGURE_COLUMNS = [
  { field: 'total_certificates', name: 'TRAINING.STATS_FOUND', as: 'rest' },
  { field: 'total_required_certificates', name: 'TRAINING.STATS_COVERED', as: 'rest' },
  { field: 'total_required_not_expired_certificates', name: 'TRAINING.STATS_VALID', as: 'rest' },
  { field: 'total_expired_certificates', name: 'TRAINING.STATS_RENEW', as: 'value' },
  { field: 'total_upload_need', name: 'TRAINING.STATS_UPLOAD', as: 'value' },
] as const;

/** Table with the number of documents that each person or thing has, needs and lacks. */
@Component({
  selector: 'vn-kmx-cert-stats-app',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnFilter,
    VnFilterDay,
    VnIcon,
    VnSearchField,
    VnTable,
  ],
  templateUrl: './vn-kmx-cert-stats-app.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/tab.scss', './vn-kmx-cert-stats-app.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [StatsList],
})
export class VnKmxCertStatsApp {
  private readonly open = inject(KmxCoursesSynchService);
  private readonly personCoverage = inject(PersonCoverage);
  private readonly translations = inject(Translations);

  protected readonly stats = inject(StatsList);
  protected readonly list = this.stats.list;
  protected readonly isOfPeople = computed(() => this.open.registryType() === 'EMPLOYEE');
  protected readonly choices = computed(() =>
    choicesFor(this.stats.draft()!, this.stats.here()!, (key) => this.translations.get(key)),
  );
  protected readonly first = computed(() => searchBy(this.stats.draft()!.search_type));

  protected readonly reports = savingReports(() => this.translations.get('TRAINING.STATS'));
  protected readonly hasReport = computed(() => {
    const { failure, underWay } = this.list.loading;
    return !!this.stats.found() && !failure() && !underWay() && !this.reports.underWay();
  });

  protected readonly todo = computed(() => this.translations.get('PHRASE.LABEL_8043'));
  /** Labels of the numbers in the second column, which combines roles, attributes and doc types. */
  private readonly held = computed(() => {
    const text = (key: TextKey) => this.translations.get(key);
    return {
      roles: text(this.isOfPeople() ? 'TRAINING.STATS_ROLES' : 'TRAINING.STATS_GROUPS'),
      attributes: text('TRAINING.STATS_ATTRIBUTES'),
      docTypes: text('TRAINING.STATS_TYPE'),
      firstTypes: `${text('TRAINING.FIRST_TYPES')} ${this.todo()}`,
    };
  });
  protected readonly holdings = computed(() => {
    const { roles, attributes, docTypes } = this.held();
    // The non-breaking space keeps the slash at the end of a line.
    return [roles, attributes, docTypes].join('\u00a0/ ');
  });
  /** Hint above the list about a filter that is incomplete, not applied or not visible. */
  protected readonly note = computed<TextKey | undefined>(() => {
    const { applied, draft, here, list } = this.stats;
    const { filter_course_id, role } = list.choice().filters ?? {};
    if (!isComplete(draft()!)) {
      return 'TRAINING.TYPE_NOT_CHOSEN';
    }
    if (filter_course_id && !applied()!.filter_course_id) {
      return 'TRAINING.TYPE_NOT_HERE';
    }
    if (role && !applied()!.role) {
      return 'TRAINING.ROLE_NOT_HERE';
    }
    // A search by role finds only employees, and offers no filter to include consultants.
    const hidesConsultants =
      draft()!.search_type === 'mansione' && here()!.modules.includes('contract_types');
    return hidesConsultants ? 'TRAINING.EMPLOYEES' : undefined;
  });
  protected readonly figures = FIGURE_COLUMNS;
  protected readonly icons = { download: mdiDownload, people: mdiChartBoxOutline };

  constructor() {
    keepChoiceInAddress(this.list, 'stats', () => ({ category: this.open.categoryId() }));
  }

  /** Returns the name of a person, or the title of a thing, which is stored as `first_name`. */
  protected nameOf({ first_name, last_name }: EmployeeStatsRow): string {
    const name = itemName({ first_name, last_name: this.isOfPeople() ? last_name : '' });
    return name || this.translations.get('MISC.UNTITLED');
  }

  /** Text of the second column for screen readers, with a label for each number. */
  protected toldHoldings(row: EmployeeStatsRow): string {
    const { roles, attributes, firstTypes } = this.held();
    const { total_roles, total_designations, total_todo_primo_courses } = row;
    return `${roles}: ${total_roles}, ${attributes}: ${total_designations}, ${firstTypes}: ${total_todo_primo_courses}`;
  }

  protected choose(filter: keyof StatsSearch, id: string): void {
    this.stats.change({ [filter]: id });
  }

  protected saveReport(): void {
    const total = this.list.page() > 1 ? this.list.total() : undefined;
    this.reports.save({ ...this.stats.found()!, total });
  }

  protected show(row: EmployeeStatsRow): void {
    const { category, search } = this.stats.found()!;
    void this.personCoverage.show(row, category, search.expiry_on);
  }
}
