import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { Employee, NamedItem, NewEmployeeSchema } from '../../../../contract/training';
import { isAsWritten, mergeChanges } from '../../../core/merge-changes';
import { Create, CreateOnce } from '../../../core/once';
import { readPages } from '../../../core/read-pages';
import type { TrainingIds } from '../../open-training-ids';
import { KmxEmployeesService } from '../kmx-employees-service';
import {
  ItemValues,
  WrittenItem,
  itemFrom,
  itemOf,
  normalizersOf,
  textOf,
  toldValues,
  valuesOf,
} from './item-values';

/** Creates and changes the people or things in a registry. */
@Injectable({ providedIn: 'root' })
export class ItemWriting {
  private readonly kmxEmployeesService = inject(KmxEmployeesService);

  /**
   * Emits after a person or thing was created or changed. Lists then have to reload, since only the service knows
   * whether and where it appears.
   */
  readonly saved = new Subject<void>();

  creation(schema: NewEmployeeSchema, appIds: TrainingIds): Create<ItemValues, WrittenItem> {
    const once = new CreateOnce<ItemValues, Employee>(
      async (_, values) => values && this.search(itemOf(schema, values), appIds),
      (one, values) => isAsWritten(toldValues(schema, one), values, normalizersOf(schema)),
    );
    return async (values) => {
      const created = await once.run(
        values,
        async () =>
          void (await this.kmxEmployeesService.createEmployee(itemFrom(schema, values, 'CREATE'), appIds)),
      );
      this.saved.next();
      return { ...created, record: created.record ?? itemOf(schema, values) };
    };
  }

  async change(
    schema: NewEmployeeSchema,
    item: WrittenItem,
    before: ItemValues,
    after: ItemValues,
    appIds: TrainingIds,
  ): Promise<void> {
    const latest = await this.find(item, appIds);
    const values = latest
      ? mergeChanges(before, after, valuesOf(schema, latest), [], normalizersOf(schema))
      : after;
    await this.kmxEmployeesService.createEmployee(itemFrom(schema, values, 'EDIT'), appIds);
    this.saved.next();
  }

  /**
   * Returns the latest version of a person or thing. The service has no lookup by id, so this searches by surname or title.
   * If that has changed, it looks up the new one among all names.
   */
  async find(item: WrittenItem, appIds: TrainingIds): Promise<Employee | undefined> {
    const isIt = (one: NamedItem) => (item.id ? one.id === item.id : isAlike(one, item));
    const findNamed = async (named: WrittenItem) => (await this.search(named, appIds, isIt)).find(isIt);
    const found = await findNamed(item);
    if (found) {
      return found;
    }
    const renamed = (await this.kmxEmployeesService.getEmployees(undefined, appIds)).find(isIt);
    return renamed && findNamed(renamed);
  }

  /**
   * Searches the registry, until `isIt` applies. Each of its pages has either the active people or things or the removed
   * ones. Searches by only one of the names, since the service may find nothing by both.
   */
  private async search(
    item: WrittenItem,
    appIds: TrainingIds,
    isIt: (one: Employee) => boolean = () => false,
  ): Promise<readonly Employee[]> {
    const search = (item.last_name || item.first_name)?.trim() ?? '';
    const found = await Promise.all(
      (['ACTIVE', 'REMOVED'] as const).map((status) =>
        readPages(
          (query) => this.kmxEmployeesService.getPage({ ...query, search }, { status }, appIds),
          (rows) => [...rows.values()].some(isIt),
        ),
      ),
    );
    return found.flatMap((rows) => [...rows.values()]);
  }
}

/**
 * Whether two records have the same names and tax code. Other fields aren't compared, and case is ignored: the service
 * may write dates in another format, and tax codes in capitals.
 */
const isAlike = (one: WrittenItem, other: WrittenItem): boolean =>
  ['last_name', 'first_name', 'tax_code'].every(
    (model) => textOf(one, model).trim().toLowerCase() === textOf(other, model).trim().toLowerCase(),
  );
