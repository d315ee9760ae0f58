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
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe, capital } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { VnIcon } from '../../ui/vn-icon';
import type { ItemWords } from '../content-service';
import { VnItemWords } from '../items/vn-item-words';
import { Rewriting } from '../rewriting';
import { Viewing } from './viewing';

/** Title and description of what is looked at. Who may do so corrects them right here. */
@Component({
  selector: 'vn-item-details',
  imports: [CapitalPipe, TranslatePipe, VnForm, VnIcon, VnItemWords, VnSaveBar],
  templateUrl: './vn-item-details.html',
  styleUrl: './vn-item-details.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemDetails implements OnInit {
  private readonly injector = inject(Injector);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly closed = output();

  private readonly fields = viewChild(VnItemWords);
  private readonly pencil = viewChild<ElementRef<HTMLElement>>('pencil');

  protected readonly viewing = inject(Viewing);
  protected readonly saving = new Sending();
  protected readonly icons = { back: mdiArrowLeft, edit: mdiPencilOutline };

  /** As long as somebody corrects them. */
  protected readonly form = signal<Rewriting<ItemWords> | undefined>(undefined);
  readonly isEditing = computed(() => this.form() !== undefined);
  /** What has been written, and not saved yet. */
  readonly changes = computed(() => this.form()?.changes());
  readonly unsaved = new UnsavedWords(() => {
    const { type, id } = this.viewing.current()!;
    return `details of ${type} ${id}`;
  }, this.changes);

  ngOnInit(): void {
    const kept = this.viewing.canEdit() && this.unsaved.giveBack();
    if (kept) {
      this.edit(kept);
    }
  }

  protected edit(unsaved?: Partial<ItemWords>): void {
    const item = this.viewing.current()!;
    const form = new Rewriting<ItemWords>(
      () => item,
      ({ title, description }) => ({ title, description }),
    );
    form.write(unsaved);
    this.saving.forgive();
    this.show(form);
  }

  /** With the button that was used, its focus is gone. */
  protected show(form?: Rewriting<ItemWords>): void {
    this.form.set(form);
    afterNextRender(() => (this.fields() ?? this.pencil()?.nativeElement)?.focus(), {
      injector: this.injector,
    });
  }

  protected async save(form: Rewriting<ItemWords>): Promise<void> {
    const words = form.words();
    if (await this.saving.run(() => this.viewing.describe(form.before(), words))) {
      form.before.set(words);
      // Somebody may have written on meanwhile.
      if (!form.changes()) {
        this.show();
      }
      this.toasterService.success(`${capital(this.translations.get('VERBS.DONE'))}!`);
    }
  }
}
