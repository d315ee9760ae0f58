import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnPersonOptions } from '../../../ui/forms/vn-person-options';
import { VnPlan } from '../../../ui/plan/vn-plan';
import { VnLoading } from '../../../ui/vn-loading';
import { Recipients } from '../recipients';
import { VnUploadList } from '../uploads/vn-upload-list';
import type { PlannedTask } from './planned-task';

/** Editor of a task: what is to be done, which recipient of the message does it, and the documents for it. */
@Component({
  selector: 'vn-planned-task',
  imports: [TranslatePipe, VnControl, VnField, VnLoading, VnPersonOptions, VnPlan, VnUploadList],
  templateUrl: './vn-planned-task.html',
  styleUrl: './vn-planned-task.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlannedTask {
  private readonly translations = inject(Translations);

  readonly attachment = input.required<PlannedTask>();

  protected readonly recipients = inject(Recipients);
  /** Hint below the field for the person or the group, such as "Person who will perform the created task." */
  protected readonly hint = computed(() => {
    const who = this.attachment().isHomework()
      ? 'INSIDE_PAGE.APP_FILTERS.GROUP'
      : 'INSIDE_PAGE.APP_FILTERS.PERSON';
    return `${this.translations.get(who)} ${this.translations.get('PHRASE.ASSIGNEE_DESCR')}`;
  });
}
