import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';

import { Loading } from '../../core/loading';
import { PagedList } from '../../core/paged-list';
import type { RequestFailure } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { Change, Choice, withChanges } from '../../ui/lists/choice';
import { VnChoiceList } from '../../ui/lists/vn-choice-list';
import { VnLoading } from '../../ui/vn-loading';
import { Exclusion } from './exclusion';
import type { Membership } from './membership';

const PER_PAGE = 30;

/**
 * Dialog that changes who belongs to a group, or to which groups a person belongs. Saving replaces the whole
 * membership. Therefore nothing can be selected until the current one is loaded, and it is loaded again before saving.
 */
@Component({
  selector: 'vn-membership',
  imports: [TranslatePipe, VnChoiceList, VnDialog, VnEditing, VnLoading],
  templateUrl: './vn-membership.html',
  styleUrl: './vn-membership.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMembership implements OnInit {
  private readonly exclusion = inject(Exclusion);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);

  readonly membership = input.required<Membership>();
  readonly closed = output<unknown>();

  protected readonly list = new PagedList<Choice>((query) => this.membership().list(query), {
    order: 'asc',
    perPage: PER_PAGE,
  });
  protected readonly present = new Loading<readonly Choice[]>().staysTrue();
  protected readonly editing = new Editing<{ changes: readonly Change[] }>({
    key: () => this.membership().key,
    thing: () => ({ changes: [] }),
    words: (none) => none,
    name: () => this.membership().name,
    // Two users can't change the same membership in different ways.
    labels: { changes: false },
    change: (_, { changes }) => this.replace(changes),
  });
  private readonly changes = computed(() => this.editing.words().changes);
  protected readonly chosen = computed(() => withChanges(this.present.answer() ?? [], this.changes()));

  ngOnInit(): void {
    void this.list.restart();
    void this.present.ask(() => this.membership().present());
  }

  protected toggle(choice: Choice): void {
    const isChosen = !this.chosen().some(({ id }) => id === choice.id);
    const wasChosen = this.present.answer()!.some(({ id }) => id === choice.id);
    const others = this.changes().filter((change) => change.choice.id !== choice.id);
    this.editing.write({ changes: isChosen === wasChosen ? others : [...others, { choice, isChosen }] });
    this.editing.saving.forgive();
  }

  /**
   * Applies the changes to the current membership, so that changes by other users are kept. `confirmed` are the ids of
   * people whose removal from the box the user has confirmed.
   */
  private async replace(changes: readonly Change[], confirmed: readonly number[] = []): Promise<boolean> {
    const checkSession = holdSession();
    const membership = this.membership();
    const present = await membership.present();
    const chosen = withChanges(present, changes);
    if (membership.needsOne && chosen.length === 0) {
      throw { error: membership.needsOne } satisfies RequestFailure;
    }
    const ids = chosen.map(({ id }) => id);
    const selected = chosen.filter(({ id }) => !present.some((one) => one.id === id));
    const departed = (await membership.departed?.(selected)) ?? [];
    if (departed.length > 0) {
      const isStaying = ({ choice }: Change) => !departed.some(({ id }) => id === choice.id);
      this.editing.write({ changes: changes.filter(isStaying) });
      this.exclusion.refuse(departed);
    }
    const deselected = present.filter(({ id }) => !ids.includes(id));
    const leaving = (await membership.leaving(ids, deselected)).filter(({ id }) => !confirmed.includes(id));
    checkSession();
    if (leaving.length > 0) {
      // Others may change the membership while the question is open, so start again after the answer.
      const all = [...confirmed, ...leaving.map(({ id }) => id)];
      return (await this.exclusion.ask(leaving)) && this.replace(changes, all);
    }
    await membership.save(ids, present);
    this.peopleSynchronizer.broadcast('membersChanged');
    return true;
  }
}
