/*
 * Passes the files a student picks to the root-level `HandIns` service and shows those it still
 * lists for this task. The component keeps no upload state itself, so leaving the page stops
 * nothing and a new instance finds the same files. Adding, retrying and removing all change the
 * service or its entries, and `files` follows its list.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiFileUploadOutline, mdiPlus } from '@mdi/js';

import type { TaskDetail } from '../../../../contract/tasks';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnUploadRow } from '../../../ui/attachments/vn-upload-row';
import { focusBeside } from '../../../ui/focus-beside';
import { VnFileButton } from '../../../ui/forms/vn-file-button';
import { say, withNames } from '../../../ui/say';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { HandIn, HandIns } from './hand-ins';

/** Button for choosing files to hand in, and the progress of each file. */
@Component({
  selector: 'vn-hand-ins',
  imports: [AboutPipe, TranslatePipe, VnFileButton, VnIcon, VnUploadRow],
  templateUrl: './vn-hand-ins.html',
  styleUrl: './vn-hand-ins.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnHandIns {
  private readonly handIns = inject(HandIns);
  private readonly translations = inject(Translations);

  readonly task = input.required<TaskDetail>();
  /** Id of the box under which the service stores the answers. */
  readonly box = input.required<number>();

  protected readonly files = computed(() => this.handIns.of(this.task().id));
  protected readonly icons = { add: mdiPlus, file: mdiFileUploadOutline };

  protected add(files: readonly File[]): void {
    this.handIns.add(this.task(), this.box(), files);
    const names = files.map(({ name }) => name);
    say(withNames(this.translations.get('UPLOADS.UNDER_WAY'), names));
  }

  protected retry(handIn: HandIn): void {
    // `bring` returns at once while the file is under way, so a second click starts no second
    // upload.
    void this.handIns.bring(handIn);
  }

  protected async remove(handIn: HandIn, row: Element): Promise<void> {
    // Must come before the removal, because the row can leave the page while `remove` is awaited.
    const restoreFocus = focusBeside(row);
    await this.handIns.remove(handIn);
    await restoreFocus();
  }
}
