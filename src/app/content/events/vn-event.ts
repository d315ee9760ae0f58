import { ChangeDetectionStrategy, Component, OnInit, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import type { PlannerEvent } from '../../../contract/planner';
import { appAddress } from '../../core/app-address';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEventDetails } from '../../ui/attachments/vn-event-details';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnHoldFocus } from '../../ui/dialogs/vn-hold-focus';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnPlan } from '../../ui/plan/vn-plan';
import { ToasterService } from '../../ui/toaster-service';
import { VnSharedGroups } from '../../ui/vn-shared-groups';
import { EventForm } from './event-form';
import { EventService, EventWords } from './event-service';

/** Something that takes place: when, where it belongs, and for those who may do so the way to change it. */
@Component({
  selector: 'vn-event',
  imports: [
    RouterLink,
    TranslatePipe,
    VnDeleteQuestion,
    VnDialog,
    VnEventDetails,
    VnForm,
    VnHoldFocus,
    VnPlan,
    VnSaveBar,
    VnSharedGroups,
  ],
  templateUrl: './vn-event.html',
  styleUrl: './vn-event.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEvent implements OnInit {
  private readonly eventService = inject(EventService);
  private readonly toasterService = inject(ToasterService);

  readonly event = input.required<PlannerEvent>();
  readonly closed = output<unknown>();

  protected readonly address = appAddress;
  protected readonly form = signal<EventForm | undefined>(undefined);
  protected readonly isDeletionAsked = signal(false);
  protected readonly saving = new Sending();
  protected readonly deleting = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `event ${this.event().id}`,
    () => this.form()?.changes(),
  );

  ngOnInit(): void {
    const kept = this.unsaved.giveBack();
    if (kept) {
      this.edit(kept);
    }
  }

  protected edit(unsaved?: Partial<EventWords>): void {
    this.saving.forgive();
    const form = new EventForm(this.event(), unsaved);
    this.form.set(form);
    void this.readAnew(form);
  }

  /** Whoever has begun to write already goes on with what was there. */
  private async readAnew(form: EventForm): Promise<void> {
    const now = await this.eventService.find(this.event()).catch(() => undefined);
    if (now && this.form() === form && !form.changes()) {
      this.form.set(new EventForm(now));
    }
  }

  protected async save(form: EventForm, dialog: VnDialog<unknown>): Promise<void> {
    const words = form.words();
    if (await this.saving.run(() => this.eventService.change(this.event(), form.before(), words))) {
      form.before.set(words);
      this.toasterService.done('MISC.SAVED', words.title);
      // Or whoever went on writing meanwhile would lose that.
      if (!form.changes()) {
        dialog.close();
      }
    }
  }

  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    if (await this.deleting.run(() => this.eventService.delete(this.event()))) {
      this.toasterService.done('MISC.DELETED', this.event().title);
      dialog.close();
    }
  }
}
