import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { Employee, NamedItem, NewEmployeeSchema } from '../../../../contract/training';
import { besideOthers, isAsWritten } from '../../../core/beside-others';
import { Create, CreateOnce, createAnewFor } from '../../../core/once';
import { readPages } from '../../../core/read-pages';
import { Scope, TrainingScope } from '../../training-scope';
import { itemName } from '../item-name';
import { KmxEmployeesService } from '../kmx-employees-service';
import {
  ItemWords,
  WrittenItem,
  itemFrom,
  itemOf,
  normalizersOf,
  textOf,
  toldWords,
  wordsOf,
} from './item-words';

/** Creates and changes the people or things in a registry. */
@Injectable({ providedIn: 'root' })
export class ItemWriting {
  private readonly kmxEmployeesService = inject(KmxEmployeesService);
  private readonly scope = inject(TrainingScope);

  /**
   * Emits after a person or thing was created or changed. Lists then have to reload, since only the service knows
   * whether and where it appears.
   */
  readonly saved = new Subject<void>();

  /**
   * Call this once, when a form opens. The returned function creates a person or thing. A retry creates no duplicate.
   */
  creation(schema: NewEmployeeSchema): Create<ItemWords, WrittenItem> {
    const scope = this.scope.hold();
    const once = new CreateOnce<ItemWords, Employee>(
      async (_, words) => words && this.search(itemOf(schema, words), scope),
      (one, words) => isAsWritten(toldWords(schema, one), words, normalizersOf(schema)),
    );
    // Other systems identify people by the tax code, so it must not change.
    return createAnewFor(
      (words) => textOf(itemOf(schema, words), 'tax_code'),
      async (words) => {
        const created = await once.run(
          words,
          async () =>
            void (await this.kmxEmployeesService.createEmployee(itemFrom(schema, words, 'CREATE'), scope)),
        );
        this.saved.next();
        return { ...created, thing: created.thing ?? itemOf(schema, words) };
      },
    );
  }

  async change(
    schema: NewEmployeeSchema,
    item: WrittenItem,
    before: ItemWords,
    after: ItemWords,
  ): Promise<void> {
    const scope = this.scope.hold();
    const latest = await this.find(item, scope);
    const words = latest
      ? besideOthers(before, after, wordsOf(schema, latest), [], normalizersOf(schema))
      : after;
    await this.kmxEmployeesService.createEmployee(itemFrom(schema, words, 'EDIT'), scope);
    this.saved.next();
  }

  /**
   * Returns the latest version of a person or thing. The service has no lookup by id, so this searches by name. If the
   * name has changed, it looks up the new one among all names.
   */
  async find(item: WrittenItem, scope = this.scope.hold()): Promise<Employee | undefined> {
    const isIt = (one: NamedItem) => (item.id ? one.id === item.id : isAlike(one, item));
    const findNamed = async (named: WrittenItem) => (await this.search(named, scope, isIt)).find(isIt);
    const found = await findNamed(item);
    if (found) {
      return found;
    }
    const renamed = (await this.kmxEmployeesService.getEmployees(undefined, scope)).find(isIt);
    return renamed && findNamed(renamed);
  }

  /**
   * Searches the registry by name, until `isIt` applies. Each of its pages has either the active people or things or the
   * removed ones.
   */
  private async search(
    item: WrittenItem,
    scope: Scope,
    isIt: (one: Employee) => boolean = () => false,
  ): Promise<readonly Employee[]> {
    const search = itemName(item);
    const found = await Promise.all(
      (['ACTIVE', 'REMOVED'] as const).map((status) =>
        readPages(
          (query) => this.kmxEmployeesService.getPage({ ...query, search }, { status }, scope),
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
