import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiArrowLeft, mdiPencilOutline } from '@mdi/js';

import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe, capital } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { VnIcon } from '../../ui/vn-icon';
import { changesIn } from '../beside-others';
import type { ItemWords } from '../content-service';
import { Viewing } from './viewing';

/** Title and description of what is looked at. Who may do so corrects them right here. */
@Component({
  selector: 'vn-item-details',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnField, VnForm, VnIcon, VnSaveBar],
  templateUrl: './vn-item-details.html',
  styleUrl: './vn-item-details.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemDetails implements OnInit {
  private readonly injector = inject(Injector);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly closed = output();

  private readonly field = viewChild<ElementRef<HTMLElement>>('field');
  private readonly pencil = viewChild<ElementRef<HTMLElement>>('pencil');

  protected readonly viewing = inject(Viewing);
  protected readonly title = signal('');
  protected readonly description = signal('');
  protected readonly saving = new Sending();
  protected readonly icons = { back: mdiArrowLeft, edit: mdiPencilOutline };

  readonly isEditing = signal(false);
  /** What the form began with, or has saved last. */
  private readonly before = signal<ItemWords>({ title: '', description: '' });
  /** What has been written, and not saved yet. */
  readonly changes = computed<ItemWords | undefined>(() => {
    const { title, description } = this.before();
    const words = { title: this.title(), description: this.description() };
    const isChanged = words.title !== title || words.description !== description;
    return this.isEditing() && isChanged ? words : undefined;
  });
  readonly unsaved = new UnsavedWords(
    () => {
      const { type, id } = this.viewing.current()!;
      return `details of ${type} ${id}`;
    },
    () => {
      const words = this.changes();
      return words && changesIn<ItemWords>(this.before(), words);
    },
  );

  ngOnInit(): void {
    const kept = this.viewing.canEdit() && this.unsaved.giveBack();
    if (kept) {
      this.edit({ ...this.viewing.current()!, ...kept });
    }
  }

  protected edit({ title, description }: ItemWords = this.viewing.current()!): void {
    this.before.set(this.viewing.current()!);
    this.title.set(title);
    this.description.set(description);
    this.saving.forgive();
    this.showForm(true);
  }

  /** With the button that was used, its focus is gone. */
  protected showForm(isEditing: boolean): void {
    this.isEditing.set(isEditing);
    afterNextRender(() => (this.field() ?? this.pencil())?.nativeElement.focus(), {
      injector: this.injector,
    });
  }

  protected async save(): Promise<void> {
    const words = this.changes();
    if (words && (await this.saving.run(() => this.viewing.describe(this.before(), words)))) {
      this.before.set(words);
      // Somebody may have written on meanwhile.
      if (!this.changes()) {
        this.showForm(false);
      }
      this.toasterService.success(`${capital(this.translations.get('VERBS.DONE'))}!`);
    }
  }
}
