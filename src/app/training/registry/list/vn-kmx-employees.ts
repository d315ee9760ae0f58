import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiPlus } from '@mdi/js';

import type { Employee, RegistryTexts } from '../../../../contract/training';
import { RECORDS, appWith } from '../../../core/apps';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnFilter } from '../../../ui/filters/vn-filter';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnSearchField } from '../../../ui/search/vn-search-field';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { DayPipe } from '../../../ui/text/day-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { columnsOf } from '../item-columns';
import { OpenTrainingIds } from '../../open-training-ids';
import { itemName } from '../item-name';
import { textOf } from '../item/item-values';
import { ItemWriting } from '../item/item-writing';
import { KmxEmployeesService } from '../kmx-employees-service';
import { OpenRegistry } from '../open-registry';
import { FIRST_FILTERS, ItemFilters, askedFilters, choicesFor, isByRole } from './item-filters';

/** List of the people or things in a registry, in the Records app. */
@Component({
  selector: 'vn-kmx-employees',
  imports: [DayPipe, TranslatePipe, VnColumn, VnEmpty, VnFilter, VnIcon, VnLoading, VnSearchField, VnTable],
  templateUrl: './vn-kmx-employees.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/tab.scss', './vn-kmx-employees.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxEmployees {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly kmxEmployeesService = inject(KmxEmployeesService);
  protected readonly lang = inject(Translations).lang;
  protected readonly registry = inject(OpenRegistry);

  protected readonly list: PagedList<Employee> = new PagedList<Employee>(
    (query) => this.kmxEmployeesService.getPage(query, askedFilters(this.filters()), this.appIds.copy()),
    { filterNames: Object.keys(FIRST_FILTERS), filters: FIRST_FILTERS },
  );
  protected readonly filters = computed<ItemFilters>(() => ({
    ...FIRST_FILTERS,
    ...this.list.choice().filters,
  }));
  private readonly searched = computed(() => this.list.choice().search);
  /** Text in the search field. Paging or reloading the list keeps text that the user hasn't submitted yet. */
  protected readonly text = linkedSignal(() => this.searched());

  /** Labels that the service defines for the list. It may leave out some of them. */
  protected readonly texts = computed<Partial<RegistryTexts>>(() => this.registry.schema()!.registryView.it);
  protected readonly columns = computed(() => {
    const schema = this.registry.schema()!;
    return columnsOf(schema, schema.listCol);
  });
  /** Without the fields of the form, saving would only remove the contracts of a person. */
  protected readonly mayEdit = computed(
    () => this.registry.mayEdit() && this.registry.schema()!.newEmployeeSchema.users.length > 0,
  );
  protected readonly choices = computed(() => choicesFor(this.registry.schema()!, this.filters()));
  protected readonly isByRole = computed(() => isByRole(this.registry.schema()!, this.filters()));
  protected readonly icons = { add: mdiPlus, items: appWith(RECORDS).icon };
  protected readonly first = FIRST_FILTERS;
  protected readonly itemName = itemName;
  protected readonly textOf = textOf;

  constructor() {
    keepChoiceInAddress(this.list, '');
    inject(ItemWriting)
      .saved.pipe(takeUntilDestroyed())
      .subscribe(() => void this.list.refresh());
  }

  /** Filters the list. Also applies the text in the search field if the user hasn't submitted it yet. */
  protected search(changes: Partial<ItemFilters> = {}): void {
    void this.list.filterBy(changes, { search: this.text().trim() });
  }

  protected choose(filter: keyof ItemFilters, value: string): void {
    if (filter === 'search_type') {
      // Another type of search may hide the fields for the text, the role or the contract. Clear them all, since the
      // user couldn't clear a hidden one.
      this.text.set('');
      this.search({ search_type: value, role: FIRST_FILTERS.role, contract: FIRST_FILTERS.contract });
    } else {
      this.search({ [filter]: value });
    }
  }

  protected edit(item?: Employee): void {
    const load = () => import('../item/vn-kmx-employee-dialog').then((m) => m.VnKmxEmployeeDialog);
    const schema = this.registry.schema()!.newEmployeeSchema;
    void this.dialogBoxService.open(load, { schema, item });
  }
}
