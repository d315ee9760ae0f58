/*
 * Shows one event in a dialog that is in one of three states: details, editing or the question
 * before deletion, kept in `isEditing` and `isDeletionAsked`. The event from the list fills the
 * dialog at once, while `latest` asks the service for the present version and then takes its
 * place. Reading anew also broadcasts the result, so the lists follow what the dialog learns.
 * Editing and deleting go through `EventService`, and both close the dialog only after they
 * succeed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import type { PlannerEvent } from '../../../contract/planner';
import { appAddress } from '../../core/app-address';
import { Loading } from '../../core/loading';
import { eventLabels } from '../../core/plan-values';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnEventDetails } from '../../ui/attachments/vn-event-details';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnTakeFocus } from '../../ui/dialogs/vn-take-focus';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnPlan } from '../../ui/plan/vn-plan';
import { ToasterService } from '../../ui/toaster-service';
import { VnLoading } from '../../ui/vn-loading';
import { VnSharedGroups } from '../../ui/vn-shared-groups';
import { PlanEditing } from '../plan-editing';
import { EventForm } from './event-form';
import { EventService, eventValues } from './event-service';

/**
 * Dialog with the details of an event: at once as the list knows them, and then in their latest version. Users with
 * permission can edit or delete the event here.
 */
@Component({
  selector: 'vn-event',
  imports: [
    RouterLink,
    TranslatePipe,
    VnDeleteQuestion,
    VnDialog,
    VnEditing,
    VnEventDetails,
    VnTakeFocus,
    VnLoading,
    VnPlan,
    VnSharedGroups,
  ],
  templateUrl: './vn-event.html',
  styleUrl: './vn-event.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEvent implements OnInit {
  private readonly eventService = inject(EventService);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly event = input.required<PlannerEvent>();
  readonly closed = output<unknown>();

  private readonly dialog = viewChild.required<VnDialog<unknown>>(VnDialog);
  protected readonly isDeletionAsked = signal(false);
  /** The latest version of the event, or `null` if others have deleted it. */
  protected readonly latest = new Loading<PlannerEvent | null>();
  /**
   * `null` for a deleted event falls back to the input here too, so the dialog still has texts to
   * show when the event is gone.
   */
  protected readonly shown = computed(() => this.latest.answer() ?? this.event());
  /**
   * `||` rather than `??`, so that an empty title gets the substitute as well.
   */
  protected readonly name = computed(() => this.shown().title || this.translations.get('MISC.UNTITLED'));
  protected readonly address = appAddress;
  protected readonly isEditing = signal(false);
  protected readonly editing = new PlanEditing(EventForm, {
    key: () => `event ${this.event().id}`,
    record: () => eventValues(this.shown()),
    labels: eventLabels,
    // Gives `undefined` if the calendar no longer contains the event, and otherwise only the
    // values that the form compares.
    find: async () => {
      const now = await this.eventService.find(this.event());
      return now && eventValues(now);
    },
    // Not a mere check: `readAnew` also updates the lists, or removes the event from them.
    isGone: async () => !(await this.eventService.readAnew(this.event())),
    // The service reads the event once more and merges, so `before` has to be the state that the
    // user started from.
    change: (before, after) => this.eventService.change(this.event(), before, after),
    // Leaving without saving returns to the details, which are then read again.
    leave: (isSaved) => (isSaved ? this.dialog().close() : this.showDetails()),
  });
  /**
   * Compares with `null` strictly, since a missing answer only means that nothing has been read
   * yet.
   */
  protected readonly isGone = computed(() => this.latest.answer() === null || this.editing.isGone());
  protected readonly deleting = backgroundSending(() => this.name(), {
    succeeded: () => this.toasterService.done('MISC.DELETED', this.name()),
  });

  /**
   * Required inputs can't be read in the constructor, so the first request starts here.
   * `showDetails` sets `isEditing` to false and must therefore run before unsaved changes reopen
   * the form.
   */
  ngOnInit(): void {
    this.showDetails();
    this.isEditing.set(this.editing.unsaved.areKept());
  }

  /** Shows the details as they are known, and reads them again, since others may have changed them. */
  protected showDetails(): void {
    this.isEditing.set(false);
    this.isDeletionAsked.set(false);
    void this.latest.ask(() => this.eventService.readAnew(this.event()));
  }

  protected askToDelete(): void {
    // A late response must not change the details under the question.
    this.latest.drop();
    this.isDeletionAsked.set(true);
  }

  /**
   * Hands over the version on the screen, not the one from the list. The dialog stays open if
   * `run` doesn't report success.
   */
  protected async delete(): Promise<void> {
    if (await this.deleting.run(() => this.eventService.delete(this.shown()))) {
      this.dialog().close();
    }
  }
}
