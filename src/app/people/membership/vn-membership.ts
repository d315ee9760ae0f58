import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';

import { Loading } from '../../core/loading';
import { PagedList } from '../../core/paged-list';
import type { RequestFailure } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { Change, Choice, withChanges } from '../../ui/lists/choice';
import { VnChoiceList } from '../../ui/lists/vn-choice-list';
import { VnLoading } from '../../ui/vn-loading';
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
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly translations = inject(Translations);

  readonly membership = input.required<Membership>();
  readonly closed = output<unknown>();

  protected readonly list = new PagedList<Choice>((query) => this.membership().list(query), {
    order: 'asc',
    perPage: PER_PAGE,
  });
  protected readonly present = new Loading<readonly Choice[]>().reloadAfterFailedChange();
  protected readonly editing = new Editing<{ changes: readonly Change[] }>({
    key: () => this.membership().key,
    record: () => ({ changes: [] }),
    values: (none) => none,
    name: () => this.membership().name,
    // Two users can't change the same membership in different ways.
    labels: { changes: false },
    change: (_, { changes }) => this.replace(changes),
  });
  private readonly changes = computed(() => this.editing.values().changes);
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

  /** Applies the changes to the current membership, so that changes by other users are kept. */
  private async replace(changes: readonly Change[]): Promise<void> {
    const membership = this.membership();
    const present = await membership.present().catch((failure: RequestFailure) => {
      if (failure.isGone) {
        // Nobody needs these changes any more, so the dialog closes without a question.
        this.editing.write({ changes: [] });
      }
      throw failure;
    });
    const chosen = withChanges(present, changes);
    if (membership.needsOne && chosen.length === 0) {
      throw { error: membership.needsOne } satisfies RequestFailure;
    }
    await this.checkStillHere(chosen.filter(({ id }) => !present.some((one) => one.id === id)));
    await membership.save(chosen.map(({ id }) => id));
    this.peopleSynchronizer.broadcast('membersChanged', { group: membership.group });
  }

  /** Throws a `RequestFailure` that names what is missing since the dialog opened. */
  private async checkStillHere(added: readonly Choice[]): Promise<void> {
    const membership = this.membership();
    const missing = await membership.findMissing(added.map(({ id }) => id));
    if (missing.length === 0) {
      return;
    }
    this.editing.write({ changes: this.changes().filter(({ choice }) => !missing.includes(choice.id)) });
    const names = added.filter(({ id }) => missing.includes(id)).map(({ name }) => name);
    const text = this.translations.get(membership.missing[names.length === 1 ? 0 : 1]);
    throw { error: `${text} ${names.join(', ')}.`, changes: [] } satisfies RequestFailure;
  }
}
