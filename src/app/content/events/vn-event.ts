import { ChangeDetectionStrategy, Component, OnInit, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import type { PlannerEvent } from '../../../contract/planner';
import { appAddress } from '../../core/app-address';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEventDetails } from '../../ui/attachments/vn-event-details';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnHoldFocus } from '../../ui/dialogs/vn-hold-focus';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnPlan } from '../../ui/plan/vn-plan';
import { ToasterService } from '../../ui/toaster-service';
import { VnSharedGroups } from '../../ui/vn-shared-groups';
import { PlanEditing } from '../plan-editing';
import type { PlanForm } from '../plan-form';
import { EventForm } from './event-form';
import { EventService, eventWords } from './event-service';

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
  protected readonly editing = new PlanEditing({
    name: () => `event ${this.event().id}`,
    words: () => eventWords(this.event()),
    find: async () => {
      const now = await this.eventService.find(this.event());
      return now && eventWords(now);
    },
    form: EventForm,
    change: (before, after) => this.eventService.change(this.event(), before, after),
  });
  protected readonly isDeletionAsked = signal(false);
  protected readonly deleting = new Sending();

  ngOnInit(): void {
    this.editing.goOn();
  }

  protected async save(form: PlanForm, dialog: VnDialog<unknown>): Promise<void> {
    if (await this.editing.save(form)) {
      dialog.close();
    }
  }

  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    if (await this.deleting.run(() => this.eventService.delete(this.event()))) {
      this.toasterService.done('MISC.DELETED', this.event().title);
      dialog.close();
    }
  }
}
