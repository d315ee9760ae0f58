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

/** The first step of offering something: who sells it. That can be left open. */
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

  /** Who can sell in the open box. */
  readonly from = input.required<Loading<readonly ListedProvider[]>>();
  readonly chosen = model.required<number | undefined>();
  /** Who sells it so far. Whoever skips this step changes nothing. */
  readonly kept = input<number>();
  readonly settled = output();
  /** For the way to a seller of one's own. */
  readonly left = output();

  protected readonly isOwner = computed(() => this.box()?.isOwner);
  protected readonly isAsked = signal(false);
  /** Whoever has sold it so far may not sell here any more. */
  protected readonly isMissing = computed(() => {
    const sellers = this.from().answer() ?? [];
    return this.isAsked() && !sellers.some(({ id }) => id === this.chosen());
  });

  /** For whoever comes back to this step. */
  focus(): void {
    const control =
      this.host.querySelector<HTMLElement>(':checked') ?? this.host.querySelector('input, button');
    control?.focus();
  }

  /** Nobody leaves who opens it in another tab. */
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
