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

import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl, hasWords } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { changesIn } from '../beside-others';
import { ContentService, ItemWords, KnownItem } from '../content-service';
import { hasFilename } from './item-kinds';
import { settledWords } from './settled-words';

/** Changes what a picture, a film or a document is called, and what is said of it. */
@Component({
  selector: 'vn-item-edit',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnSaveBar],
  templateUrl: './vn-item-edit.html',
  styleUrl: './vn-item-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemEdit implements OnInit {
  private readonly contentService = inject(ContentService);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly item = input.required<KnownItem>();
  readonly closed = output<unknown>();

  private readonly latest = linkedSignal<KnownItem>(() => this.item());
  /** What the form began with, or has saved last. */
  private readonly before = linkedSignal<ItemWords>(() => {
    const { type, title, description, filename } = this.latest();
    return hasFilename(type)
      ? { filename, title: title === filename ? '' : title, description }
      : { title, description };
  });
  protected readonly words = signal<ItemWords>({ title: '', description: '' });
  private readonly changes = computed(() => changesIn(this.before(), this.words()));
  protected readonly isChanged = computed(() => Object.keys(this.changes()).length > 0);
  protected readonly hasWords = hasWords;
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `${this.item().type} ${this.item().id}`,
    () => (this.isChanged() ? this.changes() : undefined),
  );

  ngOnInit(): void {
    this.words.set({ ...this.before(), ...this.unsaved.giveBack() });
    void this.readAnew();
  }

  /** Whoever has begun to write already goes on with what was there. */
  private async readAnew(): Promise<void> {
    const now = await this.contentService.find(this.item()).catch(() => undefined);
    if (now && !this.isChanged()) {
      this.latest.set(now);
      this.words.set(this.before());
    }
  }

  protected write(words: Partial<ItemWords>): void {
    this.words.update((before) => ({ ...before, ...words }));
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const { type } = this.item();
    const { filename } = this.before();
    const words = this.words();
    const before = { ...this.item(), ...settledWords(type, this.before()) };
    const settled = settledWords(type, words, filename);
    if (await this.saving.run(() => this.contentService.describe(before, settled))) {
      this.before.set(words);
      const name = settled.title || settled.filename || this.translations.get('MISC.UNTITLED');
      this.toasterService.success(`${this.translations.get('MISC.SAVED')}: ${name}`);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.isChanged()) {
        dialog.close();
      }
    }
  }
}
