import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';

import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { ToasterService } from '../../ui/toaster-service';
import { ContentService, ItemWords, SharedItem } from '../content-service';
import { Rewriting } from '../rewriting';
import { hasFilename } from './item-kinds';
import { settledWords } from './settled-words';
import { VnItemWords } from './vn-item-words';

/** Changes what a picture, a film or a document is called, and what is said of it. */
@Component({
  selector: 'vn-item-edit',
  imports: [TranslatePipe, VnDialog, VnForm, VnItemWords, VnSaveBar],
  templateUrl: './vn-item-edit.html',
  styleUrl: './vn-item-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemEdit implements OnInit {
  private readonly contentService = inject(ContentService);
  private readonly toasterService = inject(ToasterService);

  readonly item = input.required<SharedItem & ItemWords>();
  readonly closed = output<unknown>();

  protected readonly form = new Rewriting<ItemWords, SharedItem & ItemWords>(
    this.item,
    ({ type, title, description, filename }) =>
      hasFilename(type)
        ? { filename, title: title === filename ? '' : title, description }
        : { title, description },
  );
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `${this.item().type} ${this.item().id}`,
    this.form.changes,
  );

  ngOnInit(): void {
    this.form.write(this.unsaved.giveBack());
    void this.form.readAnew(this.contentService.find(this.item()));
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const { type, filename } = this.item();
    const words = this.form.words();
    const before = { ...this.item(), ...settledWords(type, this.form.before(), filename) };
    const settled = settledWords(type, words, filename);
    if (await this.saving.run(() => this.contentService.describe(before, settled))) {
      this.form.before.set(words);
      this.toasterService.done('MISC.SAVED', settled.title);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.form.changes()) {
        dialog.close();
      }
    }
  }
}
