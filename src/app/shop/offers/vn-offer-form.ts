import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import type { AppRecord } from '../../core/app-record';
import { BoxSyncService } from '../../core/box-sync-service';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import type { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnSellerChoice } from '../sellers/vn-seller-choice';
import { NewSeller, keepWayBack } from '../sellers/way-back';
import type { OfferValues } from './offer-values';
import type { StoreLists } from './store-lists';

/**
 * Result of the dialog if the user leaves it to create a seller. After any other result, the box of a new course opens.
 */
export const FOR_A_SELLER = 'for a seller';

/**
 * Both steps of a dialog that creates or edits a course or product: the choice of a seller, and the form with the
 * projected fields.
 */
@Component({
  selector: 'vn-offer-form',
  imports: [VnEditing, VnSellerChoice],
  templateUrl: './vn-offer-form.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferForm<Values extends OfferValues<'title'>> implements OnInit, AfterViewInit {
  private readonly box = inject(BoxSyncService).value;
  private readonly dialog = inject<VnDialog<unknown>>(VnDialog);

  readonly editing = input.required<Editing<Values, ConfigurableProduct | undefined>>();
  readonly lists = input.required<StoreLists>();
  /** App to which the user returns after creating a seller. */
  readonly app = input.required<AppRecord>();
  /** Seller that the user has just created, after leaving this dialog for the seller wizard. */
  readonly newSeller = input<NewSeller>();
  /** Whether a URL has opened the dialog. It then skips the choice of a seller. */
  readonly isForced = input(false);

  private readonly sellerChoice = viewChild(VnSellerChoice);
  private readonly form = viewChild<unknown, ElementRef<HTMLElement>>(VnEditing, { read: ElementRef });

  protected readonly hasFirstStep = computed(() => !this.isForced() || !!this.newSeller());
  protected readonly isAtSellers = linkedSignal(() => this.hasFirstStep());

  /** Id of the saved seller of an existing course or product. */
  protected readonly seller = computed(() =>
    this.editing().record() ? this.editing().before().provider_id : undefined,
  );

  constructor() {
    const hasSellers = computed(() => !!this.lists().providers.answer()?.length);
    afterRenderEffect(() => {
      if (this.isAtSellers()) {
        // Read this signal, so that the effect runs again once the sellers have loaded, and focuses the first one.
        hasSellers();
        this.sellerChoice()?.focus();
      } else {
        this.form()?.nativeElement.querySelector<HTMLElement>('input, select')?.focus();
      }
    });
  }

  ngOnInit(): void {
    if (this.newSeller()) {
      // Empty the cached list, which doesn't contain the new seller.
      this.lists().providers.clear();
    }
    this.lists().prepare();
  }

  /**
   * Preselects a seller. This has to wait until `vnEditing` has restored the unsaved input of an earlier dialog, which
   * would overwrite the selection.
   */
  ngAfterViewInit(): void {
    const { record, values } = this.editing();
    const needsSeller = this.hasFirstStep() && !record() && !values().provider_id;
    const seller = this.newSeller()?.id ?? (needsSeller ? this.lists().lastSeller() : undefined);
    if (seller) {
      this.chooseSeller(seller);
    }
  }

  protected chooseSeller(provider_id: number | undefined): void {
    const choice = { provider_id } as Partial<Values>;
    if (!this.editing().record()) {
      // Also change the initial values, so that a preselected seller alone doesn't count as an unsaved change.
      this.editing().before.update((before) => ({ ...before, ...choice }));
    }
    this.editing().write(choice);
  }

  /**
   * Closes the dialog for the seller wizard. The user's input and the URL of the dialog are kept for the way back, even
   * if the page reloads.
   */
  protected becomeSeller(): void {
    this.editing().unsaved.keep(true);
    const uid = this.box()!.objid;
    keepWayBack({
      state: { name: 'vontrelApp.context.subapp' },
      toParams: { type: 'context', uid, appname: this.app().uri, subappname: 'new' },
      offer: this.editing().record(),
    });
    this.dialog.close(FOR_A_SELLER);
  }
}
