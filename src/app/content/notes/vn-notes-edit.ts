import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { ContentSynchronizer } from '../../core/content-synchronizer';
import { sameId } from '../../core/ids';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl, hasWords } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnRichEditor } from '../../ui/rich-editor/vn-rich-editor';
import { ToasterService } from '../../ui/toaster-service';
import { changesIn } from '../beside-others';
import { ContentService, KnownNote, NoteWords } from '../content-service';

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
  private readonly translations = inject(Translations);

  readonly note = input.required<KnownNote>();
  readonly closed = output<unknown>();

  protected readonly title = signal('');
  protected readonly content = signal('');
  /** What the form began with, or has saved last. */
  private readonly before = linkedSignal<NoteWords>(() => this.note());
  private readonly words = computed<NoteWords>(() => ({ title: this.title(), content: this.content() }));
  private readonly changes = computed(() => changesIn(this.before(), this.words()));
  protected readonly isChanged = computed(() => Object.keys(this.changes()).length > 0);
  protected readonly hasWords = hasWords;
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `note ${this.note().id}`,
    () => (this.isChanged() ? this.changes() : undefined),
  );

  constructor() {
    inject(ContentSynchronizer)
      .on('itemChanged')
      .pipe(takeUntilDestroyed())
      .subscribe(({ type, id, content }) => {
        if (type === 'blogging' && sameId(id, this.note().id)) {
          this.before.update((before) => ({ ...before, content: content ?? before.content }));
        }
      });
  }

  ngOnInit(): void {
    const { title, content } = { ...this.note(), ...this.unsaved.giveBack() };
    this.title.set(title);
    this.content.set(content);
    void this.readAnew();
  }

  /** Whoever has begun to write already goes on with what was there. */
  private async readAnew(): Promise<void> {
    const note = { ...this.note(), type: 'blogging' } as const;
    const now = await this.contentService.find(note).catch(() => undefined);
    if (now && !this.isChanged()) {
      this.before.set({ title: now.title, content: now.content });
      this.title.set(now.title);
      this.content.set(now.content);
    }
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const words = this.words();
    const before = { ...this.note(), ...this.before() };
    if (await this.saving.run(() => this.contentService.rewrite(before, words))) {
      this.before.set(words);
      this.toasterService.success(`${this.translations.get('MISC.SAVED')}: ${words.title}`);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.isChanged()) {
        dialog.close();
      }
    }
  }
}
