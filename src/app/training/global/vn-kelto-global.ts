import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mdiInformationOutline } from '@mdi/js';

import type { KeltoGlobalRow, KeltoTypeOption } from '../../../contract/training';
import { KELTO_GLOBAL, appWith } from '../../core/apps';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { getDateString, isDayString } from '../../core/dates';
import { Loading } from '../../core/loading';
import { ListQuery, ListReply, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnColumn } from '../../ui/table/vn-column';
import { VnTable } from '../../ui/table/vn-table';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { dayText } from '../../ui/text/day-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { FilterOption, VnFilter } from '../../ui/filters/vn-filter';
import { VnFilterDay } from '../../ui/filters/vn-filter-day';
import { withoutEmpty } from '../../ui/filters/without-empty';
import { GlobalFilters, KeltoGlobalStatsService } from './kelto-global-stats-service';

/** Stands for the current day in the URL, so that a shared link starts with the day on which it is opened. */
const TODAY = 'today';

/** Table of expiring documents of people and things of all types. */
@Component({
  selector: 'vn-kelto-global',
  imports: [CapitalPipe, TranslatePipe, VnColumn, VnEmpty, VnFilter, VnFilterDay, VnIcon, VnLoading, VnTable],
  templateUrl: './vn-kelto-global.html',
  styleUrls: ['../../ui/table/page.scss', './vn-kelto-global.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKeltoGlobal {
  private readonly stats = inject(KeltoGlobalStatsService);
  private readonly translations = inject(Translations);

  protected readonly list: PagedList<KeltoGlobalRow> = new PagedList<KeltoGlobalRow>(
    (query) => this.find(query),
    {
      by: 'id',
      order: 'asc',
      perPage: 25,
      isToldOnce: true,
      filterNames: ['kelto_type', 'doc_cat_type', 'expiry_on'],
      filters: { expiry_on: TODAY },
    },
  );
  protected readonly filters = computed(() => validFilters(this.list.choice().filters));
  /** Day of the latest request, such as "2026-03-05". */
  private readonly today = signal('');

  protected readonly options = new Loading<readonly KeltoTypeOption[]>();
  protected readonly types = computed(() =>
    this.choices(
      this.options.answer()?.map(({ key }) => ({ id: key, title: key })),
      this.filters().kelto_type,
    ),
  );
  protected readonly categories = computed(() => {
    const { kelto_type, doc_cat_type } = this.filters();
    const type = this.options.answer()?.find(({ key }) => key === kelto_type);
    return this.choices(
      type?.list.map(({ id, title }) => ({ id: String(id), title })),
      doc_cat_type,
    );
  });

  protected readonly app = appWith(KELTO_GLOBAL);
  protected readonly info = mdiInformationOutline;

  constructor() {
    keepChoiceInAddress(this.list);
    void this.options.ask(() => this.stats.getGlobalStatsFilterOptions());
  }

  protected readonly expiryDate = ({ expires_on }: KeltoGlobalRow) =>
    dayText(expires_on, this.translations.lang());

  /** Returns the start day of the filter by expiry date, such as "2026-03-05", or '' if there is none. */
  protected firstDay({ expiry_on = '' }: GlobalFilters): string {
    return expiry_on === TODAY ? this.today() : expiry_on;
  }

  protected choose(changes: GlobalFilters): void {
    void this.list.filterBy(changes);
  }

  private find(query: ListQuery): Promise<ListReply<KeltoGlobalRow>> {
    this.today.set(getDateString(new Date()));
    const filters = validFilters(query.filters);
    return this.stats.getGlobalStats(query, withoutEmpty({ ...filters, expiry_on: this.firstDay(filters) }));
  }

  /**
   * Returns the options of a filter. These include the chosen value even if its name is unknown, so that the user sees
   * every active filter.
   */
  private choices(known: readonly FilterOption[] = [], chosen = ''): readonly FilterOption[] {
    const all = { id: '', title: this.translations.get('MISC.ALL') };
    const isKnown = !chosen || known.some(({ id }) => id === chosen);
    return [all, ...known, ...(isKnown ? [] : [{ id: chosen, title: chosen }])];
  }
}

/** Removes invalid filters: a category without the type that it belongs to, or a day that doesn't exist. */
function validFilters(filters: GlobalFilters = {}): GlobalFilters {
  const { kelto_type = '', doc_cat_type = '', expiry_on = '' } = filters;
  return withoutEmpty({
    kelto_type,
    doc_cat_type: kelto_type && doc_cat_type,
    expiry_on: expiry_on === TODAY || isDayString(expiry_on) ? expiry_on : '',
  });
}
