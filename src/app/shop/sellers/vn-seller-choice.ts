import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import type { ListedProvider } from '../../../contract/store';
import { BoxSyncService } from '../../core/box-sync-service';
import type { Loading } from '../../core/loading';
import { AddressPipe } from '../../session/address-pipe';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnLoading } from '../../ui/vn-loading';

/** First step of creating or editing a course or product: the choice of a seller, which the user can skip. */
@Component({
  selector: 'vn-seller-choice',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnAvatar, VnForm, VnLoading, VnSaveBar],
  templateUrl: './vn-seller-choice.html',
  styleUrl: './vn-seller-choice.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerChoice {
  private readonly box = inject(BoxSyncService).value;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly dialog = inject<VnDialog<unknown>>(VnDialog);

  /** Sellers that the user can choose in the open box. */
  readonly from = input.required<Loading<readonly ListedProvider[]>>();
  readonly chosen = model.required<number | undefined>();
  /** Id of the saved seller of an existing course or product. Skipping this step restores it. */
  readonly kept = input<number>();
  readonly settled = output();
  /** Emits when the user leaves the dialog to create a seller of their own. */
  readonly left = output();

  protected readonly isOwner = computed(() => this.box()?.isOwner);
  protected readonly isAsked = signal(false);
  /**
   * Whether to show an error because the user wants to proceed without a seller. A saved seller that is no longer in
   * the list doesn't count as chosen.
   */
  protected readonly isMissing = computed(() => {
    const sellers = this.from().answer() ?? [];
    return this.isAsked() && !sellers.some(({ id }) => id === this.chosen());
  });

  /** Focuses the chosen seller, or else the first field or button. Called each time this step is displayed. */
  focus(): void {
    const control =
      this.host.querySelector<HTMLElement>(':checked') ?? this.host.querySelector('input, button');
    control?.focus();
  }

  /** Leaves the dialog when the user clicks the link to the seller wizard, unless the click opens it in another tab. */
  protected leave({ ctrlKey, metaKey, shiftKey }: MouseEvent): void {
    if (!ctrlKey && !metaKey && !shiftKey) {
      this.left.emit();
    }
  }

  protected skipStep(): void {
    this.chosen.set(this.kept());
    this.settled.emit();
  }
}
