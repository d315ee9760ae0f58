import { Injectable } from '@angular/core';

import { AppIds, OpenAppIds } from '../core/open-app-ids';
import type { ListQuery } from '../core/paged-list';

/** Identifies a training app in requests: by its instance, its box, and the Oxel that contains the box. */
export interface TrainingIds extends AppIds {
  readonly place_id: number;
}

/** Identifies the training app that is open now. */
@Injectable({ providedIn: 'root' })
export class OpenTrainingIds extends OpenAppIds {
  /** Id of the Oxel that contains the box. */
  get place_id(): number {
    return Number(this.openBox()?.realPlaceId);
  }

  override copy(): TrainingIds {
    return { ...super.copy(), place_id: this.place_id };
  }

  /** Query parameters for one page of a list that covers all categories. */
  pageQuery({ by: sort, order, page, perPage: per_page }: ListQuery) {
    const { context_id, app_uid } = this;
    return { env: 'production', context_id, sort, order, page, per_page, app_uid };
  }
}
