import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { ContentSynchronizer } from '../../core/content-synchronizer';
import { sameId } from '../../core/ids';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl, hasWords } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnRichEditor } from '../../ui/rich-editor/vn-rich-editor';
import { ToasterService } from '../../ui/toaster-service';
import { ContentService, NoteWords, SharedItem } from '../content-service';
import { Rewriting } from '../rewriting';

/** Changes a note that others may be reading already. */
@Component({
  selector: 'vn-notes-edit',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnRichEditor, VnSaveBar],
  templateUrl: './vn-notes-edit.html',
  styleUrl: './vn-notes-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotesEdit implements OnInit {
  private readonly contentService = inject(ContentService);
  private readonly toasterService = inject(ToasterService);

  readonly note = input.required<SharedItem & NoteWords>();
  readonly closed = output<unknown>();

  protected readonly form = new Rewriting<NoteWords>(this.note, ({ title, content }) => ({
    title,
    content,
  }));
  protected readonly hasWords = hasWords;
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `note ${this.note().id}`,
    () => this.form.changes() && { words: this.form.words(), before: this.form.before() },
  );

  constructor() {
    inject(ContentSynchronizer)
      .on('itemChanged')
      .pipe(takeUntilDestroyed())
      .subscribe(({ type, id, content }) => {
        if (type === 'blogging' && sameId(id, this.note().id)) {
          this.form.before.update((before) => ({ ...before, content: content ?? before.content }));
        }
      });
  }

  ngOnInit(): void {
    const kept = this.unsaved.giveBack();
    if (kept) {
      this.form.words.set(kept.words);
      // Or nobody would notice what others have rewritten since.
      this.form.before.set(kept.before);
    }
    void this.form.readAnew(this.contentService.find(this.note()));
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const words = this.form.words();
    const before = { ...this.note(), ...this.form.before() };
    if (await this.saving.run(() => this.contentService.rewrite(before, words))) {
      this.form.before.set(words);
      this.toasterService.done('MISC.SAVED', words.title);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.form.changes()) {
        dialog.close();
      }
    }
  }
}
