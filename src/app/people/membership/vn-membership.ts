import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

import { Loading } from '../../core/loading';
import { PagedList } from '../../core/paged-list';
import { Sending } from '../../core/sending';
import type { RequestFailure } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { ToasterService } from '../../ui/toaster-service';
import { VnLoading } from '../../ui/vn-loading';
import { Changes, Choice, Membership, withChanges } from './membership';
import { VnChoiceList } from './vn-choice-list';

const PER_PAGE = 30;

/**
 * Changes who belongs to a group, or to which groups somebody belongs. Until it is known how that is at present
 * nothing can be ticked, nor saved: what is sent replaces the whole membership.
 */
@Component({
  selector: 'vn-membership',
  imports: [TranslatePipe, VnChoiceList, VnDialog, VnLoading, VnSaveBar],
  templateUrl: './vn-membership.html',
  styleUrl: './vn-membership.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMembership implements OnInit {
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly toasterService = inject(ToasterService);

  readonly membership = input.required<Membership>();
  readonly closed = output<unknown>();

  protected readonly list = new PagedList<Choice>((query) => this.membership().list(query), {
    order: 'asc',
    perPage: PER_PAGE,
  });
  protected readonly present = new Loading<readonly Choice[]>();
  protected readonly changes = signal<Changes>(new Map());
  protected readonly chosen = computed(() => withChanges(this.present.answer() ?? [], this.changes()));
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => this.membership().key,
    () => (this.changes().size > 0 ? this.changes() : undefined),
  );

  ngOnInit(): void {
    this.changes.update((none) => this.unsaved.giveBack() ?? none);
    void this.list.restart();
    void this.present.ask(() => this.membership().present());
  }

  protected toggle(choice: Choice): void {
    const isChosen = !this.chosen().some(({ id }) => id === choice.id);
    const wasChosen = this.present.answer()!.some(({ id }) => id === choice.id);
    const changes = new Map(this.changes());
    changes.delete(choice.id);
    if (isChosen !== wasChosen) {
      changes.set(choice.id, { choice, isChosen });
    }
    this.changes.set(changes);
    this.saving.forgive();
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const { name } = this.membership();
    if (await this.saving.run(() => this.replace(this.changes()))) {
      this.toasterService.done('MISC.SAVED', name);
      dialog.close();
    }
  }

  /** Others may have changed the membership since it was read: what they did stays. */
  private async replace(changes: Changes): Promise<void> {
    const membership = this.membership();
    const chosen = withChanges(await membership.present(), changes);
    if (membership.needsOne && chosen.length === 0) {
      throw { error: membership.needsOne } satisfies RequestFailure;
    }
    await membership.save(chosen.map(({ id }) => id));
    this.peopleSynchronizer.broadcast('membersChanged');
  }
}
