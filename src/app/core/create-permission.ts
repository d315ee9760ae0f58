import { Injectable, computed, inject, signal } from '@angular/core';

import type { TextKey } from '../startup/translations';
import { BoxSyncService } from './box-sync-service';
import { hasCreatePermission } from './open-box';
import { setUntilDestroyed } from './set-until-destroyed';

/** Whether the user may create items in the open app. Only applies to apps with `needsCreatePermission`. */
@Injectable({ providedIn: 'root' })
export class CreatePermission {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly rule = signal<(() => TextKey | undefined) | undefined>(undefined);

  /**
   * Key of the text that explains why the user can't create anything, or `undefined` if they can. It depends on the
   * user's rights in the box, or on the rule of the open page if that has called `decideBy`.
   */
  readonly refusal = computed<TextKey | undefined>(() => {
    const rule = this.rule();
    return rule ? rule() : hasCreatePermission(this.openBox() ?? {}) ? undefined : 'MISC.NO_CREATING';
  });

  /** Lets the open page decide by a rule of its own whether the user may create items, until that page is destroyed. */
  decideBy(rule: () => TextKey | undefined): void {
    setUntilDestroyed(this.rule, rule);
  }
}
