import { Injectable, Injector, inject, runInInjectionContext, untracked } from '@angular/core';

import { OpenTrainingIds } from '../../open-training-ids';
import { CategoryRights } from './category-rights';

/**
 * Keeps the rights of each visited category, so that a pending change is saved to its own category even if another one
 * is open by then.
 */
@Injectable()
export class DocumentRights {
  private readonly injector = inject(Injector);
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly known = new Map<number, CategoryRights>();

  of(category: number): CategoryRights {
    const known = this.known.get(category);
    if (known) {
      return known;
    }
    const rights = untracked(() =>
      runInInjectionContext(this.injector, () => new CategoryRights(this.appIds, category)),
    );
    this.known.set(category, rights);
    return rights;
  }
}
