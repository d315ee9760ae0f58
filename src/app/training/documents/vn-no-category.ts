import { ChangeDetectionStrategy, Component, Signal, inject, linkedSignal } from '@angular/core';

import type { DocCategory } from '../../../contract/training';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { KmxCoursesSynchService } from './kmx-courses-synch-service';

/**
 * Returns the category in which a dialog was opened, even if the user switches to another one behind the dialog.
 * Returns `undefined` while the categories are loading, and for a new record that the user may not create: the dialog
 * then shows `vn-no-category`.
 */
export function dialogCategory(edited: () => unknown): Signal<DocCategory | undefined> {
  const open = inject(KmxCoursesSynchService);
  return linkedSignal<DocCategory | undefined, DocCategory | undefined>({
    source: () => (edited() || open.mayCreate() ? open.category() : undefined),
    computation: (now, before) => before?.value ?? now,
  });
}

/** Explains why a dialog has no category, or shows that the categories are still loading. */
@Component({
  selector: 'vn-no-category',
  imports: [TranslatePipe, VnLoading],
  template: `
    @if (open.category()) {
      <p>{{ 'TRAINING.NO_CREATION' | translate }}</p>
    } @else if (open.hasNoCategory()) {
      <p>{{ 'TRAINING.NO_CATEGORIES' | translate }}</p>
    } @else {
      <vn-loading [of]="open.loading" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoCategory {
  protected readonly open = inject(KmxCoursesSynchService);
}
