import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';

import type { EmployeeSchemaView, EmployeeStatsRow } from '../../../../contract/training';
import { ListChoice, ListQuery, ListReply, PagedList } from '../../../core/paged-list';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { OpenTrainingIds } from '../../open-training-ids';
import { EmployeeSchema } from '../../registry/employee-schema';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { KmxUserReportService, Reportable } from './kmx-user-report-service';
import {
  Searchable,
  StatsSearch,
  askedSearch,
  changedSearch,
  choiceOf,
  isComplete,
  searchFilters,
  searchOf,
} from './stats-search';

export type StatsRow = EmployeeStatsRow & { readonly id: number };

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/**
 * Statistics of the open category: how many documents each person or thing has and lacks, and the filters for this
 * list.
 */
@Injectable()
export class StatsList {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly employeeSchema = inject(EmployeeSchema);
  private readonly excluded = inject(ENVIRONMENT_GLOBALS).STATS_EXCLUDED_DOC_TYPE_IDS;
  private readonly kmxUserReportService = inject(KmxUserReportService);
  private readonly open = inject(KmxCoursesSynchService);

  readonly list = new PagedList<StatsRow>((query) => this.find(query), {
    perPage: 50,
    isToldOnce: true,
    filterNames: searchFilters,
  });
  readonly registry = signal<EmployeeSchemaView | undefined>(undefined);
  /** Id of the category that `registry` was loaded for. */
  private registryOf?: number;
  /** Whether the registry names its modules, and the statistics aren't among them. */
  readonly isOff = computed(() => {
    const { modules = [] } = this.registry() ?? {};
    return modules.length > 0 && !modules.includes('stats');
  });
  readonly here = computed<Searchable | undefined>(() => {
    const registry = this.registry();
    return (
      registry && {
        ...registry,
        registryType: this.open.registryType()!,
        docTypes: this.open.docTypes.known(),
        excluded: this.excluded,
      }
    );
  });

  /** The active search of the list. */
  readonly applied = computed(() => this.here() && this.searchOf(this.list.choice()), { equal: isSame });
  /**
   * The search as it is set in the filter bar. The list may still show the results of the previous one, for example
   * until a doc type is chosen.
   */
  readonly draft = linkedSignal(() => this.applied());

  /** The search that has found each array of rows. Reports use it, so that they always match the rows on the screen. */
  private readonly answers = new WeakMap<readonly StatsRow[], Reportable>();
  readonly found = computed(() => this.answers.get(this.list.items()));

  change(change: Partial<StatsSearch>): void {
    const search = changedSearch(this.draft()!, change);
    this.draft.set(search);
    if (isComplete(search)) {
      const { filters, ...choice } = choiceOf(search);
      // Remove all filters that the new search lacks, since `filterBy` would keep them.
      const none = Object.fromEntries(searchFilters.map((name) => [name, '']));
      void this.list.filterBy({ ...none, ...filters }, choice);
    }
  }

  private searchOf(choice: ListChoice): StatsSearch {
    return searchOf(choice, { ...this.here()!, docTypes: this.open.docTypes.current() });
  }

  private async find(query: ListQuery): Promise<ListReply<StatsRow>> {
    const category = this.open.category()!.id;
    if (this.registryOf !== category) {
      const registry = await this.employeeSchema.getSchemaView(this.appIds.copy(), category);
      this.open.learnType(registry.registryType);
      this.registry.set(registry);
      this.registryOf = category;
    }
    if (this.isOff()) {
      return [];
    }
    if (query.filters?.['filter_course_id']) {
      // Wait for the doc types of the open category, since `searchOf` ignores a doc type that isn't among them.
      await this.open.docTypes.asked;
    }
    const search = askedSearch(this.searchOf(query), this.here()!.modules);
    const before = this.found();
    // Total from the first page. Further requests send it, so that the service doesn't count again.
    const knownTotal =
      query.page > 1 && before && isSame([before.search, before.category], [search, category])
        ? this.list.total()
        : undefined;
    const reply = await this.kmxUserReportService.getStats(query, search, category, knownTotal);
    const data = reply.data.map((row) => ({ ...row, id: row.user_id }));
    const token = reply.access_token_download ?? '';
    this.answers.set(data, { search, category, token });
    return { data, total: query.page > 1 ? knownTotal : reply.total };
  }
}
