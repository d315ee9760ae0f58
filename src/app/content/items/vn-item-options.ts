/*
 * Lets users delete an item or choose its groups, with `step` telling which of the two is open.
 * Groups are loaded when first needed, and their ticks are kept twice: `before` as the service
 * sent them and `ticks` as the user changes them. The difference between the two is what sharing
 * is about.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { mdiAccountGroupOutline, mdiDeleteOutline } from '@mdi/js';

import type { SharedGroup } from '../../../contract/groups';
import { Loading } from '../../core/loading';
import { changesIn } from '../../core/merge-changes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnTakeFocus } from '../../ui/dialogs/vn-take-focus';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnTick } from '../../ui/forms/vn-tick';
import { ToasterService } from '../../ui/toaster-service';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { ContentService, SharedItem, Ticks, ticksOf } from '../content-service';
import { kindOf } from './item-kinds';

/** Dialog for deleting an item or changing the groups that can see it. */
@Component({
  selector: 'vn-item-options',
  imports: [TranslatePipe, VnDeleteQuestion, VnDialog, VnTakeFocus, VnIcon, VnLoading, VnSaveBar, VnTick],
  templateUrl: './vn-item-options.html',
  styleUrl: './vn-item-options.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemOptions {
  private readonly contentService = inject(ContentService);
  private readonly toasterService = inject(ToasterService);

  readonly item = input.required<SharedItem>();
  readonly name = input.required<string>();
  readonly closed = output<unknown>();

  protected readonly icons = { delete: mdiDeleteOutline, groups: mdiAccountGroupOutline };
  /**
   * `undefined` until the user has chosen one of the two actions.
   */
  protected readonly step = signal<'deletion' | 'groups' | undefined>(undefined);
  protected readonly deleteKey = computed(() => kindOf(this.item().type).deleteKey);
  protected readonly groups = new Loading<SharedGroup[]>();
  /**
   * Without an answer this is built from an empty list, so it says nothing about the groups until
   * they have been loaded.
   */
  private readonly before = computed<Ticks>(() => ticksOf(this.groups.answer() ?? []));
  /**
   * Writable, but starts again from `before` whenever that changes, for example when the groups
   * arrive. Ticks made until then are discarded.
   */
  protected readonly ticks = linkedSignal<Ticks>(() => this.before());
  /**
   * With ticks of `{ 3: false, 5: true }` this is false, and it becomes true once 5 is unticked.
   * It is also true while there are no ticks at all, so it means little before the groups are
   * loaded.
   */
  protected readonly isForNobody = computed(() => !Object.values(this.ticks()).includes(true));
  protected readonly changes = computed(() => changesIn(this.before(), this.ticks()));
  protected readonly deleting = backgroundSending(() => this.name(), {
    succeeded: () => this.toasterService.done('MISC.DELETED', this.name()),
  });
  /**
   * Reports a failure even after the dialog has been closed. Otherwise users would believe that a group no longer sees
   * the item.
   */
  protected readonly sharing = backgroundSending(() => this.name(), {
    succeeded: () => this.toasterService.done('MISC.SAVED', this.name()),
  });

  /**
   * Asks only while there is no answer, so coming back to this step keeps the ticks, and choosing
   * it again after a failure can start a new request. An empty list counts as an answer.
   */
  protected chooseGroups(): void {
    this.step.set('groups');
    if (!this.groups.answer()) {
      void this.groups.ask(() => this.contentService.getGroups(this.item()));
    }
  }

  /**
   * Creates a new object instead of changing the old one. `ticks` starts as the very object in
   * `before`, so writing into it would alter both and hide the change, and the signal wouldn't
   * notify anyone.
   */
  protected tick(group: number, isChosen: boolean): void {
    this.ticks.update((ticks) => ({ ...ticks, [group]: isChosen }));
  }

  /**
   * The template passes the dialog in, which closes only on success, so that users can try again
   * after a failure.
   */
  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    if (await this.deleting.run(() => this.contentService.delete(this.item()))) {
      dialog.close();
    }
  }

  /**
   * Sends both states, so that the service can tell which groups were added or removed.
   */
  protected async share(dialog: VnDialog<unknown>): Promise<void> {
    const share = () => this.contentService.share(this.item(), this.before(), this.ticks());
    if (await this.sharing.run(share)) {
      dialog.close();
    }
  }
}
