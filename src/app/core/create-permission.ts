import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';

import { BoxSyncService } from './box-sync-service';
import { hasCreatePermission } from './open-box';

/** Who may create in the open app, where that takes a right. */
@Injectable({ providedIn: 'root' })
export class CreatePermission {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly rule = signal<(() => boolean) | undefined>(undefined);

  /** Who may create in the box, unless the open page knows better. */
  readonly isGiven = computed(() => this.rule()?.() ?? hasCreatePermission(this.openBox() ?? {}));

  /** For a page that keeps rights of its own: they hold as long as it lives. */
  decideBy(rule: () => boolean): void {
    this.rule.set(rule);
    inject(DestroyRef).onDestroy(() => this.rule.update((latest) => (latest === rule ? undefined : latest)));
  }
}
