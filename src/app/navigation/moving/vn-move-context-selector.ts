/*
 * Turns the user's steps through the tree into calls on the `destinations` that the parent owns.
 * Before each step the messages about the previous box are cleared. A box that is too deep is
 * refused here at once, without a request, while the parent reports through `checking` on the
 * check that needs one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiAlertCircleOutline, mdiArrowUp, mdiChevronRight } from '@mdi/js';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { ListedBox } from '../../stores/box-levels';
import { VnTakeFocus } from '../../ui/dialogs/vn-take-focus';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnPlaceList } from '../../ui/lists/vn-place-list';
import { VnSearchField } from '../../ui/search/vn-search-field';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import type { Destinations } from './destinations';

/** Selects the box into which a context will be moved. */
@Component({
  selector: 'vn-move-context-selector',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnAvatar,
    VnTakeFocus,
    VnIcon,
    VnLoading,
    VnPlaceList,
    VnSaveBar,
    VnSearchField,
  ],
  templateUrl: './vn-move-context-selector.html',
  styleUrl: './vn-move-context-selector.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMoveContextSelector {
  readonly destinations = input.required<Destinations>();
  /** State of the request that checks whether the selected box lies within the context that is to be moved. */
  readonly checking = input.required<Sending>();
  /**
   * Carries no value: the selected box is the one that `destinations` displays.
   */
  readonly selected = output();
  readonly back = output();

  private readonly list = viewChild.required(VnTakeFocus);

  protected readonly isRefused = signal(false);
  /**
   * A path of one box is the Oxel alone, which has nothing above it.
   */
  protected readonly canGoUp = computed(() => this.destinations().path().length > 1);
  protected readonly icons = { down: mdiChevronRight, refused: mdiAlertCircleOutline, up: mdiArrowUp };

  /**
   * Clears the old messages first, so that a refusal set here remains visible. A refused row
   * leaves the path as it is: with 4 as the last level, a row of level 5 isn't opened.
   */
  protected enter(row: ListedBox): void {
    this.turn();
    if (this.destinations().isTooDeep(row)) {
      this.isRefused.set(true);
    } else {
      this.destinations().show([...this.destinations().path(), row]);
      // The rows of the opened box replace the one that was chosen, so the focus is set anew.
      this.list().focus();
    }
  }

  protected goUp(): void {
    this.turn();
    this.destinations().goUp();
    this.list().focus();
  }

  /**
   * Unlike `enter` and `goUp`, this doesn't move the focus.
   */
  protected search(): void {
    this.turn();
    this.destinations().search();
  }

  /** Clears the error messages about the previous box. Called when the user opens another one or searches. */
  private turn(): void {
    this.isRefused.set(false);
    // This state belongs to the parent, so it has to be cleared separately from `isRefused`.
    this.checking().forgive();
  }
}
