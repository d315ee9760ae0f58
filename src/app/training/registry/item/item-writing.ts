import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { Employee, NewEmployeeSchema } from '../../../../contract/training';
import { besideOthers } from '../../../core/beside-others';
import { sameId } from '../../../core/ids';
import { Create, CreateOnceAmong, createAnewFor } from '../../../core/once';
import { holdSession } from '../../../session/hold-session';
import { Scope, TrainingScope } from '../../training-scope';
import { itemName } from '../item-name';
import { KmxEmployeesService } from '../kmx-employees-service';
import { ItemWords, WrittenItem, itemFrom, itemOf, textOf, wordsOf } from './item-words';

/** Creates and changes items of a registry. */
@Injectable({ providedIn: 'root' })
export class ItemWriting {
  private readonly kmxEmployeesService = inject(KmxEmployeesService);
  private readonly scope = inject(TrainingScope);

  /** Where an item stands now, and whether at all, only the service knows. */
  readonly saved = new Subject<void>();

  /** For a form that opens. What it hands back creates an item. */
  creation(schema: NewEmployeeSchema): Create<ItemWords, WrittenItem> {
    const scope = this.scope.hold();
    const begin = (): Create<ItemWords, WrittenItem> => {
      const once = new CreateOnceAmong((words: ItemWords) => this.search(itemOf(schema, words), scope));
      return async (words, arrived) => {
        const item = itemOf(schema, words);
        const found = await once.run(
          words,
          async () =>
            void (await this.kmxEmployeesService.createEmployee(itemFrom(schema, words, 'CREATE'), scope)),
          (one) => isAlike(one, item),
          arrived,
        );
        this.saved.next();
        return found ?? item;
      };
    };
    // Others know people by their tax code: with another one it is somebody else.
    return createAnewFor((words) => textOf(itemOf(schema, words), 'tax_code'), begin);
  }

  async change(
    schema: NewEmployeeSchema,
    item: WrittenItem,
    before: ItemWords,
    after: ItemWords,
  ): Promise<void> {
    const scope = this.scope.hold();
    const checkSession = holdSession();
    const now = await this.find(item, scope);
    checkSession();
    const words = now ? besideOthers(before, after, wordsOf(schema, now)) : after;
    await this.kmxEmployeesService.createEmployee(itemFrom(schema, words, 'EDIT'), scope);
    this.saved.next();
  }

  /** As it is now. The service finds none by its id, and others may have given it another name. */
  async find(item: WrittenItem, scope = this.scope.hold()): Promise<Employee | undefined> {
    const isIt = (one: Employee) => (item.id ? sameId(one.id, item.id) : isAlike(one, item));
    const found = (await this.search(item, scope)).find(isIt);
    return found ?? (await this.kmxEmployeesService.getEmployees(undefined, scope)).find(isIt);
  }

  private search(item: WrittenItem, scope: Scope): Promise<readonly Employee[]> {
    return this.kmxEmployeesService.getEmployees(itemName(item), scope);
  }
}

/** The service may write a tax code in capitals, and a day in its own way. */
const isAlike = (one: WrittenItem, other: WrittenItem): boolean =>
  ['last_name', 'first_name', 'tax_code'].every(
    (model) => textOf(one, model).trim().toLowerCase() === textOf(other, model).trim().toLowerCase(),
  );
