/*
 * Adapts `Traits` to attributes: the methods to list, create and edit records pass on to
 * `KmxDesignationService`, and the fields and texts set how attributes differ from roles.
 */
import { Injectable, inject } from '@angular/core';

import type { ListQuery } from '../../../core/paged-list';
import { KmxDesignationService } from './kmx-designation-service';
import type { Trait, TraitPlace, TraitValues } from './trait';
import { Traits } from './traits';

/**
 * These are keys of translations, and `as const` keeps each one a literal type instead of a plain
 * `string`.
 */
const ofThings = {
  name: 'NOUNS.ATTRIBUTES',
  title: 'TRAINING.ATTRIBUTE_TITLE',
  add: 'PHRASE.LABEL_1048',
  edit: 'TRAINING.EDIT_ATTRIBUTE',
} as const;

const ofPeople = {
  name: 'NOUNS.DESIGNATIONS',
  title: 'TRAINING.POSITION_TITLE',
  add: 'TRAINING.ADD_POSITION',
  edit: 'TRAINING.EDIT_POSITION',
} as const;

/**
 * Attributes of people or things, which determine what documents they need. Unlike a role, an attribute belongs to one
 * category of documents, and lists who has it.
 */
@Injectable({ providedIn: 'root' })
export class Attributes extends Traits {
  private readonly kmxDesignationService = inject(KmxDesignationService);

  readonly tab = 'designation';
  /**
   * Empty, since `listPairs` puts no filters into the request for attributes.
   */
  readonly filterNames = [];
  readonly namesPeople = true;
  readonly canBeRenamed = true;

  /**
   * A getter, so that the registry type is read at each use. Any type but `EMPLOYEE`, and also a
   * missing type, gets the texts for things.
   */
  get texts() {
    return this.open.registryType() === 'EMPLOYEE' ? ofPeople : ofThings;
  }

  protected list(place: TraitPlace, query: ListQuery) {
    return this.kmxDesignationService.getDesignation(place, query);
  }

  protected send(created: TraitValues, place: TraitPlace) {
    return this.kmxDesignationService.createDesignationCourse(created, place);
  }

  protected save(attribute: Trait, place: TraitPlace) {
    return this.kmxDesignationService.editDesignationCourse(attribute, place);
  }
}
