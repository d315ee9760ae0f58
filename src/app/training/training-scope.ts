import { Injectable, inject } from '@angular/core';

import { Appdatasynch } from '../core/appdatasynch';
import { BoxSyncService } from '../core/box-sync-service';
import type { ListQuery } from '../core/paged-list';

/** Where a training app stands. Every request names it. */
export type Scope = Pick<TrainingScope, 'context_id' | 'place_id' | 'app_uid'>;

/** That of the app that is open now. */
@Injectable({ providedIn: 'root' })
export class TrainingScope {
  private readonly openApp = inject(Appdatasynch).value;
  private readonly openBox = inject(BoxSyncService).value;

  get context_id(): number {
    return Number(this.openBox()?.objid);
  }

  /** The Oxel of the box. */
  get place_id(): number {
    return Number(this.openBox()?.realPlaceId);
  }

  /** Of several apps on the box each has an instance of its own, and rights are kept by that. */
  get app_uid(): string {
    return this.openApp()?.appUID ?? '';
  }

  /** For what takes several steps: another box may be open by the last one. */
  hold(): Scope {
    const { context_id, place_id, app_uid } = this;
    return { context_id, place_id, app_uid };
  }

  /** What a page of a list is asked for with, where no category narrows it. */
  pageQuery({ by: sort, order, page, perPage: per_page }: ListQuery) {
    const { context_id, app_uid } = this;
    return { env: 'production', context_id, sort, order, page, per_page, app_uid };
  }
}
