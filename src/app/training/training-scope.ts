import { Injectable } from '@angular/core';

import { AppPlace, AppScope } from '../core/app-scope';
import type { ListQuery } from '../core/paged-list';

/** Where a training app stands. Every request names it. */
export interface Scope extends AppPlace {
  readonly place_id: number;
}

/** That of the app that is open now. */
@Injectable({ providedIn: 'root' })
export class TrainingScope extends AppScope implements Scope {
  /** The Oxel of the box. */
  get place_id(): number {
    return Number(this.openBox()?.realPlaceId);
  }

  override hold(): Scope {
    return { ...super.hold(), place_id: this.place_id };
  }

  /** What a page of a list is asked for with, where no category narrows it. */
  pageQuery({ by: sort, order, page, perPage: per_page }: ListQuery) {
    const { context_id, app_uid } = this;
    return { env: 'production', context_id, sort, order, page, per_page, app_uid };
  }
}
