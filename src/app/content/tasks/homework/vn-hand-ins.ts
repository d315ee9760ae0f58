import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiFileUploadOutline, mdiPlus } from '@mdi/js';

import type { TaskDetail } from '../../../../contract/tasks';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnUploadRow } from '../../../ui/attachments/vn-upload-row';
import { focusBeside } from '../../../ui/focus-beside';
import { VnIcon } from '../../../ui/vn-icon';
import { HandIn, HandIns } from './hand-ins';

/** Where a student chooses what to hand in, and sees how far each file is. */
@Component({
  selector: 'vn-hand-ins',
  imports: [TranslatePipe, VnIcon, VnUploadRow],
  templateUrl: './vn-hand-ins.html',
  styleUrl: './vn-hand-ins.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnHandIns {
  private readonly handIns = inject(HandIns);

  readonly task = input.required<TaskDetail>();
  /** What is handed in from here is filed under it. */
  readonly box = input.required<number>();

  protected readonly files = computed(() => this.handIns.of(this.task().id));
  protected readonly icons = { add: mdiPlus, file: mdiFileUploadOutline };

  protected pick(input: HTMLInputElement): void {
    this.handIns.add(this.task(), this.box(), [...(input.files ?? [])]);
    // Or the same file could not be chosen a second time.
    input.value = '';
  }

  protected retry(handIn: HandIn): void {
    void this.handIns.bring(handIn);
  }

  protected remove(handIn: HandIn, row: Element): void {
    const goOn = focusBeside(row);
    this.handIns.remove(handIn);
    void goOn();
  }
}
