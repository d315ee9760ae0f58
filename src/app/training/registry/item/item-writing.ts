import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { Employee, NewEmployeeSchema } from '../../../../contract/training';
import { besideOthers } from '../../../core/beside-others';
import { FailedTries } from '../../../core/failed-tries';
import { sameId } from '../../../core/ids';
import { CreateOnce } from '../../../core/once';
import { TrainingScope } from '../../training-scope';
import { itemName } from '../item-name';
import { KmxEmployeesService, Scope } from '../kmx-employees-service';
import { ItemWords, WrittenItem, itemFrom, itemOf, textOf, wordsOf } from './item-words';

/** Creates and changes items of a registry. */
@Injectable({ providedIn: 'root' })
export class ItemWriting {
  private readonly kmxEmployeesService = inject(KmxEmployeesService);
  private readonly scope = inject(TrainingScope);
  private readonly failed = new FailedTries<CreateOnce<Employee>>();

  /** Where an item stands now, and whether at all, only the service knows. */
  readonly saved = new Subject<void>();

  async create(schema: NewEmployeeSchema, words: ItemWords): Promise<WrittenItem> {
    const scope = this.heldScope();
    const item = itemOf(schema, words);
    await this.failed.run(
      `${scope.app_uid} ${itemName(item)}`,
      () => new CreateOnce(() => this.search(item)),
      (once) =>
        once.run(
          words,
          () => this.kmxEmployeesService.createEmployee(itemFrom(schema, words, 'CREATE'), scope),
          (one) => isAlike(one, item),
        ),
    );
    this.saved.next();
    return item;
  }

  async change(
    schema: NewEmployeeSchema,
    item: WrittenItem,
    before: ItemWords,
    after: ItemWords,
  ): Promise<void> {
    const scope = this.heldScope();
    const now = await this.find(item);
    const words = now ? besideOthers(before, after, wordsOf(schema, now)) : after;
    await this.kmxEmployeesService.createEmployee(itemFrom(schema, words, 'EDIT'), scope);
    this.saved.next();
  }

  /** As it is now. The service finds none by its id, and others may have given it another name. */
  async find(item: WrittenItem): Promise<Employee | undefined> {
    const isIt = (one: Employee) => (item.id ? sameId(one.id, item.id) : isAlike(one, item));
    return (await this.search(item)).find(isIt) ?? (await this.kmxEmployeesService.getEmployees()).find(isIt);
  }

  private search(item: WrittenItem): Promise<readonly Employee[]> {
    return this.kmxEmployeesService.getEmployees(itemName(item));
  }

  private heldScope(): Scope {
    const { app_uid, place_id, context_id } = this.scope;
    return { app_uid, place_id, context_id };
  }
}

/** The service may write a tax code in capitals, and a day in its own way. */
const isAlike = (one: WrittenItem, other: WrittenItem): boolean =>
  ['last_name', 'first_name', 'tax_code'].every(
    (model) => textOf(one, model).trim().toLowerCase() === textOf(other, model).trim().toLowerCase(),
  );
