import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';

import type { Certificate, EmployeeSchemaView } from '../../../../contract/training';
import { formatDate, readTime } from '../../../core/dates';
import { sameId } from '../../../core/ids';
import { Loading } from '../../../core/loading';
import { ListQuery, ListReply, PagedList } from '../../../core/paged-list';
import { Translations } from '../../../startup/translations';
import type { Pickable } from '../../../ui/picker/pickable';
import { OpenTrainingIds } from '../../open-training-ids';
import { EmployeeSchema } from '../../registry/employee-schema';
import { itemName } from '../../registry/item-name';
import { KmxEmployeesService } from '../../registry/kmx-employees-service';
import { KmxCertificatesService } from '../kmx-certificates-service';
import { KmxCoursesService } from '../kmx-courses-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { pickableDocType } from '../pickable-doc-type';
import { labelsFor } from '../registry-labels';
import { DocTypeChoice } from '../types/doc-type-choice';
import { DocumentFilters, dayFilters, documentFilters, fittingFilters, idsIn } from './document-filters';

/** Text of an active filter value, and the filters that remain when the user removes it. */
interface ActiveFilter {
  readonly text: string;
  readonly rest: DocumentFilters;
}

/** The search for documents in the open category: its filters, their options, and the resulting list. */
@Injectable()
export class DocumentSearch {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly employeeSchema = inject(EmployeeSchema);
  private readonly kmxCertificatesService = inject(KmxCertificatesService);
  private readonly kmxCoursesService = inject(KmxCoursesService);
  private readonly kmxEmployeesService = inject(KmxEmployeesService);
  private readonly open = inject(KmxCoursesSynchService);
  private readonly translations = inject(Translations);

  readonly list = new PagedList<Certificate>((query) => this.find(query), {
    by: 'employee_last_name',
    order: 'asc',
    perPage: 20,
    filterNames: documentFilters,
  });

  readonly registry = signal<EmployeeSchemaView | undefined>(undefined);
  readonly hasShops = computed(() => !!this.registry()?.modules.includes('shop'));
  readonly labels = computed(() => labelsFor(this.open.registryType()));
  readonly roles = computed(() => {
    const { modules = [], listMansione = [] } = this.registry() ?? {};
    return modules.includes('mansione') ? listMansione : [];
  });
  readonly days = computed(() => {
    const { issuedFrom, issuedUntil } = this.labels();
    const labels = [issuedFrom, issuedUntil, 'PHRASE.LABEL_8024', 'PHRASE.LABEL_8025'] as const;
    return dayFilters.map((filter, index) => ({ filter, label: labels[index] }));
  });

  /** Loaded apart from the doc types that new documents can have, since the service may offer more for a search. */
  private readonly searchable = new DocTypeChoice(this.open.categoryId, (category) =>
    this.kmxCoursesService.getAllCourses(category, this.appIds.copy()),
  );
  readonly loadingDocTypes = this.searchable.loading;
  /** Doc types to filter by. Until they are loaded, those of new documents are offered. */
  readonly docTypes = computed<readonly Pickable[] | undefined>(() =>
    (this.searchable.known() ?? this.open.docTypes.known())?.map(pickableDocType),
  );
  readonly shops = new Loading<readonly Pickable[]>();
  /** The people or things whose documents the user can search for. */
  readonly items = new Loading<readonly Pickable[]>();

  /** The active filters of the list. */
  readonly applied = computed(() => this.fitting(this.list.choice().filters), {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  /**
   * Filters that the user has chosen but not applied yet. Opening another category resets them, since its doc types
   * differ.
   */
  readonly draft = linkedSignal({
    source: () => ({ applied: this.applied(), category: this.open.categoryId() }),
    computation: ({ applied }) => applied,
  });

  /** The active filters as texts for the user. */
  readonly chosen = computed<readonly ActiveFilter[]>(() => {
    const filters = this.applied();
    const { role_id } = filters;
    const { listProfile = [] } = this.registry() ?? {};
    return [
      ...this.eachOf('cid', this.docTypes()),
      ...this.eachOf('sid', this.shops.answer()),
      ...this.eachOf('eid', this.items.answer()),
      ...this.roles()
        .filter(({ id }) => sameId(id, role_id))
        .map(({ title }) => ({ text: title, rest: { ...filters, role_id: '' } })),
      ...this.days().flatMap(({ filter, label }) => {
        const day = filters[filter];
        const text = () =>
          `${this.translations.get(label)} ${formatDate(readTime(day!), this.translations.lang())}`;
        return day ? [{ text: text(), rest: { ...filters, [filter]: '' } }] : [];
      }),
      ...([1, 2] as const).flatMap((number) => {
        const [name, valueName] = [`profile_item_${number}`, `profile_item_value_${number}`] as const;
        return listProfile
          .filter(({ model }) => model === filters[name])
          .map(({ label }) => ({
            text: `${label}: ${filters[valueName]}`,
            rest: { ...filters, [name]: '', [valueName]: '' },
          }));
      }),
    ];
  });

  constructor() {
    effect(() => {
      const { sid, eid } = this.applied();
      untracked(() => {
        if (sid && !this.shops.answer()) {
          this.loadShops();
        }
        if (eid && !this.items.answer()) {
          this.loadItems();
        }
      });
    });
  }

  search(filters: DocumentFilters): void {
    void this.list.filterBy(filters);
  }

  reset(): void {
    this.draft.set({});
    void this.list.widen();
  }

  /**
   * Loads the options of the search form each time that it opens, since colleagues may have added some. The known
   * options stay available meanwhile.
   */
  loadChoices(): void {
    void this.searchable.load();
    // Load the roles, which the registry's schema contains. If that fails, the known roles stay.
    this.askRegistry().catch(() => undefined);
    if (this.hasShops()) {
      this.loadShops();
    }
    this.loadItems();
  }

  /** Creates a report of all pages of the list, and returns its URL. */
  report(format: 'csv' | 'pdf'): Promise<string> {
    const query = { ...this.list.choice(), page: 1, filters: this.applied() };
    const category = this.open.category()!.id;
    return this.kmxCertificatesService.downloadCertificatesReport(
      format,
      query,
      category,
      this.appIds.copy(),
    );
  }

  private async find(query: ListQuery): Promise<ListReply<Certificate>> {
    const category = this.open.category()!.id;
    const registryKnown = this.knowRegistry();
    // Wait for the registry's schema and the doc types, since they decide which filters apply.
    if (query.filters) {
      const docTypesKnown = query.filters['cid'] && !this.searchable.current() && this.searchable.load();
      await Promise.all([registryKnown, docTypesKnown]);
    }
    const filters = this.fitting(query.filters);
    const [found] = await Promise.all([
      this.kmxCertificatesService.getCertificates({ ...query, filters }, category, this.appIds.copy()),
      registryKnown,
    ]);
    return found;
  }

  private loadShops(): void {
    if (!this.shops.underWay()) {
      void this.shops.ask(async () =>
        (await this.kmxEmployeesService.getShops(this.appIds.copy())).map(({ ref_id, title }) => ({
          id: ref_id,
          name: title,
        })),
      );
    }
  }

  /** Loads the people or things to filter by. There may be thousands, so only one request runs at a time. */
  private loadItems(): void {
    if (!this.items.underWay()) {
      void this.items.ask(async () =>
        (await this.kmxEmployeesService.getEmployees(undefined, this.appIds.copy())).map((item) => ({
          id: item.id,
          name: itemName(item),
        })),
      );
    }
  }

  /** Loads the registry's schema, which decides the columns of the table, if it isn't loaded yet. */
  private async knowRegistry(): Promise<void> {
    if (!this.registry()) {
      await this.askRegistry();
    }
  }

  private async askRegistry(): Promise<void> {
    const registry = await this.employeeSchema.getSchemaView(this.appIds.copy());
    this.open.learnType(registry.registryType);
    this.registry.set(registry);
  }

  private fitting(filters: DocumentFilters = {}): DocumentFilters {
    return fittingFilters(filters, this.registry() ?? {}, this.searchable.current());
  }

  /** An id without a known name is shown as "#id", so that the user can still remove it. */
  private eachOf(name: 'cid' | 'sid' | 'eid', choices: readonly Pickable[] = []): ActiveFilter[] {
    const filters = this.applied();
    const ids = idsIn(filters[name]);
    return ids.map((id) => ({
      text: choices.find((choice) => sameId(choice.id, id))?.name ?? `#${id}`,
      rest: { ...filters, [name]: ids.filter((other) => other !== id).join(',') },
    }));
  }
}
