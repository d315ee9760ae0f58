import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';

import type { TextKey } from '../startup/translations';
import { BoxSyncService } from './box-sync-service';
import { hasCreatePermission } from './open-box';

/** Who may create in the open app, where that takes a right. */
@Injectable({ providedIn: 'root' })
export class CreatePermission {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly rule = signal<(() => TextKey | undefined) | undefined>(undefined);

  /** Why nothing can be created, if so. It takes a right of the box, unless the open page knows better. */
  readonly refusal = computed<TextKey | undefined>(() => {
    const rule = this.rule();
    return rule ? rule() : hasCreatePermission(this.openBox() ?? {}) ? undefined : 'MISC.NO_CREATING';
  });

  /** For a page that keeps rights of its own: they hold as long as it lives. */
  decideBy(rule: () => TextKey | undefined): void {
    this.rule.set(rule);
    inject(DestroyRef).onDestroy(() => this.rule.update((latest) => (latest === rule ? undefined : latest)));
  }
}
