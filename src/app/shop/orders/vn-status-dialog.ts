/*
 * Lets the user pick a state and write a comment, then saves both through the `Processed` object
 * it was given. Opening starts the editing and asks for the available states unless they are
 * already held. Saving runs through `editing.save()`, which leads to `go()`; that one calls
 * `processed.save()` and then makes the result the new `editing.thing`. The list of states, the
 * chosen one and the present one are all derived from that thing and the edited words.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiHistory } from '@mdi/js';

import type { AvailableStatus } from '../../../contract/orders';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnHoldFocus } from '../../ui/dialogs/vn-hold-focus';
import { VnUnsaved } from '../../ui/dialogs/vn-unsaved';
import { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { Processed, stateMeaning, stateName } from './processing';
import { VnOrderHistory } from './vn-order-history';

/**
 * Holds just the id of the state, which `stateWith` looks up in `states` when its name is needed.
 */
interface Step {
  readonly stateId: number;
  readonly comment: string;
}

/** Brings an order, or something that was ordered, to its next state, with a word about it. */
@Component({
  selector: 'vn-status-dialog',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDialog,
    VnField,
    VnForm,
    VnHoldFocus,
    VnIcon,
    VnLoading,
    VnOrderHistory,
    VnSaveBar,
    VnUnsaved,
  ],
  templateUrl: './vn-status-dialog.html',
  styleUrl: './vn-status-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnStatusDialog implements OnInit {
  private readonly translations = inject(Translations);
  private readonly choices = viewChild.required<ElementRef<HTMLElement>>('choices');

  readonly processed = input.required<Processed>();
  readonly closed = output<unknown>();

  protected readonly loading = new Loading<void>();
  protected readonly editing: Editing<Step, Processed> = new Editing<Step, Processed>({
    key: ({ kind, id }) => `state of ${kind} ${id}`,
    thing: this.processed,
    // The form starts at the present state with an empty comment; the stored comment isn't carried
    // over.
    words: ({ status_id }) => ({ stateId: status_id, comment: '' }),
    name: ({ stateId }) => {
      const { kind, name } = this.processed();
      // The assertion relies on `states` containing the id, which is why the present state is
      // added there when it isn't offered.
      return `${this.translations.get(stateName(kind, this.stateWith(stateId)!.name))}, ${name}`;
    },
    change: (_, step, processed) => this.go(step, processed),
  });

  /** The present one stands there from the beginning, also when it can no longer be chosen. */
  protected readonly states = computed<readonly AvailableStatus[]>(() => {
    const { status_id: id, status_name: name, states } = this.editing.thing();
    const offered = states() ?? [];
    // With present state 3 and 4 and 5 on offer, the list is 3, 4, 5. Before the offer arrives it
    // is just 3, and without a status name nothing is added.
    return name && !offered.some(this.isPresent) ? [{ id, name }, ...offered] : offered;
  });
  protected readonly chosen = computed(() => this.stateWith(this.editing.words().stateId));
  /**
   * False for the present state and for an id that isn't in the list.
   */
  protected readonly isNext = computed(() => !!this.chosen() && !this.isPresent(this.chosen()!));

  protected readonly isHistory = signal(false);
  protected readonly icon = mdiHistory;
  protected readonly stateName = stateName;
  protected readonly stateMeaning = stateMeaning;

  /**
   * An arrow function keeps `this` when it is passed to `some` above. `states` may refer to it
   * before this line because a computed runs only when it is read.
   */
  protected readonly isPresent = ({ id }: AvailableStatus): boolean =>
    sameId(id, this.editing.thing().status_id);

  constructor() {
    // A comment or a refusal below the states takes its room from them.
    afterRenderEffect(() => {
      // Both values are read just to make the effect run again when they change.
      this.chosen();
      this.editing.saving.failure();
      const chosen = this.choices().nativeElement.querySelector('label:has(:checked)');
      chosen?.scrollIntoView({ block: 'nearest' });
    });
  }

  ngOnInit(): void {
    this.editing.begin();
    // States that are already held aren't requested again. The signal lets `askStates` drop an
    // answer that comes after the wait has ended.
    if (!this.processed().states()) {
      void this.loading.ask((left) => this.processed().askStates(left));
    }
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    // The present state is never sent, even with a comment, and the dialog stays open unless
    // saving succeeds.
    if (this.isNext() && (await this.editing.save())) {
      dialog.close();
    }
  }

  /** The button has nothing more to do then, and hands on the focus. */
  protected discard(): void {
    this.editing.reset();
    this.choices().nativeElement.querySelector<HTMLElement>('.present input')?.focus();
  }

  /** Whoever has chosen another one meanwhile goes on from here. */
  private async go({ stateId, comment }: Step, processed: Processed): Promise<void> {
    const state = this.stateWith(stateId)!;
    const status_comment = comment.trim();
    await processed.save(state, status_comment);
    // Reached only after the service has accepted the change; a rejected save leaves the thing as
    // it was. From here on `isPresent` points at the new state.
    this.editing.thing.set({ ...processed, status_id: state.id, status_name: state.name, status_comment });
  }

  private stateWith(stateId: number): AvailableStatus | undefined {
    return this.states().find(({ id }) => sameId(id, stateId));
  }
}
