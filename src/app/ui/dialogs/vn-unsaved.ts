import { DestroyRef, Directive, OnInit, inject, input } from '@angular/core';

import type { ProtectedInput } from './protected-input';
import { VnDialog } from './vn-dialog';

/**
 * Protects the input of a form in a dialog: the user is asked before it is discarded, and it is kept if the session
 * ends.
 */
@Directive({ selector: '[vnUnsaved]' })
export class VnUnsaved implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialog = inject<VnDialog<unknown>>(VnDialog);

  readonly vnUnsaved = input.required<ProtectedInput<object>>();

  ngOnInit(): void {
    const unsaved = this.vnUnsaved();
    this.dialog.unsaved = unsaved;
    this.destroyRef.onDestroy(() => {
      this.dialog.unsaved = undefined;
      if (!this.dialog.isOver) {
        unsaved.keep();
      }
    });
  }
}
