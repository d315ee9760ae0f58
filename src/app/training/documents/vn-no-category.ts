import { ChangeDetectionStrategy, Component, Signal, inject, linkedSignal } from '@angular/core';

import type { DocCategory } from '../../../contract/training';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { KmxCoursesSynchService } from './kmx-courses-synch-service';

/**
 * For dialogs: the category that they work in, whatever is opened behind them. Where something is to be created there is
 * none until it is known that somebody may do so.
 */
export function dialogCategory(thing: () => unknown): Signal<DocCategory | undefined> {
  const open = inject(KmxCoursesSynchService);
  open.loadDocTypes();
  return linkedSignal<DocCategory | undefined, DocCategory | undefined>({
    source: () => (thing() || open.mayCreate() ? open.category() : undefined),
    computation: (now, before) => before?.value ?? now,
  });
}

/** Stands in a dialog as long as that has no category. */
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
