/*
 * Adapts `Traits` to roles, and to groups that are listed like roles. Its methods to list, create
 * and edit records pass on to `KmxMansioneService`, and the texts depend on the type of the open
 * registry.
 */
import { Injectable, inject } from '@angular/core';

import type { ListQuery } from '../../../core/paged-list';
import { KmxMansioneService } from './kmx-mansione-service';
import type { Trait, TraitPlace, TraitValues } from './trait';
import { Traits } from './traits';

const ofThings = {
  name: 'PHRASE.GROUPS_TYPES',
  title: 'TRAINING.GROUP_TYPE_TITLE',
  add: 'PHRASE.LABEL_1040',
  edit: 'TRAINING.EDIT_GROUP_TYPE',
} as const;

const ofPeople = {
  name: 'TRAINING.ROLES_GROUPS',
  title: 'TRAINING.ROLE_TITLE',
  add: 'TRAINING.ADD_ROLE',
  edit: 'TRAINING.EDIT_ROLE',
} as const;

/**
 * Roles of people or things. They can't be renamed here, since they belong to the registry of these people or things,
 * not to their documents.
 */
@Injectable({ providedIn: 'root' })
export class Roles extends Traits {
  private readonly kmxMansioneService = inject(KmxMansioneService);

  readonly tab = 'mansione';
  /**
   * `getMansione` reads this filter from the query and asks for roles if it is not set.
   */
  readonly filterNames = ['type_id'];
  readonly namesPeople = false;
  readonly canBeRenamed = false;

  get texts() {
    return this.open.registryType() === 'EMPLOYEE' ? ofPeople : ofThings;
  }

  protected list(place: TraitPlace, query: ListQuery) {
    return this.kmxMansioneService.getMansione(place, query);
  }

  protected send(created: TraitValues, place: TraitPlace) {
    return this.kmxMansioneService.createMansioneCourse(created, place);
  }

  /**
   * The service class copies each field of `role` into the request body, so a field that is only
   * for use in the app, such as `filters`, has to be removed before this call.
   */
  protected save(role: Trait, place: TraitPlace) {
    return this.kmxMansioneService.editMansioneCourse(role, place);
  }
}
