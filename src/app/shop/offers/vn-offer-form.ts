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
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import type { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnSellerChoice } from '../sellers/vn-seller-choice';
import { NewSeller, keepWayBack } from '../sellers/way-back';
import { mayOfferHere } from './may-offer';
import type { OfferWords } from './offer-words';
import type { StoreLists } from './store-lists';

/** Why a dialog was closed: its user is on the way to a seller of their own, and must not be led elsewhere. */
export const FOR_A_SELLER = 'for a seller';

/**
 * The two steps of a dialog in which something is offered: who sells it, and the form about it, whose fields stand inside.
 * Whoever may not offer anything here reads why.
 */
@Component({
  selector: 'vn-offer-form',
  imports: [TranslatePipe, VnEditing, VnSellerChoice],
  templateUrl: './vn-offer-form.html',
  styles: `
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferForm<Words extends OfferWords<string>> implements OnInit, AfterViewInit {
  private readonly box = inject(BoxSyncService).value;
  private readonly dialog = inject<VnDialog<unknown>>(VnDialog);

  readonly editing = input.required<Editing<Words, ConfigurableProduct | undefined>>();
  readonly lists = input.required<StoreLists>();
  /** Where somebody comes back to who needs a new seller first. */
  readonly app = input.required<AppRecord>();
  /** With whom they have come back. */
  readonly newSeller = input<NewSeller>();
  /** An address leads to the second step alone. */
  readonly isForced = input(false);

  private readonly sellerChoice = viewChild(VnSellerChoice);
  private readonly form = viewChild<unknown, ElementRef<HTMLElement>>(VnEditing, { read: ElementRef });

  protected readonly mayOffer = mayOfferHere();
  protected readonly hasFirstStep = computed(() => !this.isForced() || !!this.newSeller());
  protected readonly isAtSellers = linkedSignal(() => this.hasFirstStep());

  /** Of something that is there already. */
  protected readonly seller = computed(() =>
    this.editing().thing() ? this.editing().before().provider_id : undefined,
  );

  constructor() {
    const hasSellers = computed(() => !!this.lists().providers.answer()?.length);
    afterRenderEffect(() => {
      if (this.isAtSellers()) {
        // Once they have come. Before, there is nothing but ways out.
        hasSellers();
        this.sellerChoice()?.focus();
      } else {
        this.form()?.nativeElement.querySelector<HTMLElement>('input, select')?.focus();
      }
    });
  }

  ngOnInit(): void {
    if (this.newSeller()) {
      // The list from before doesn't know them.
      this.lists().providers.clear();
    }
    this.lists().prepare();
  }

  /** By now the form has begun, and has given back the words from before. */
  ngAfterViewInit(): void {
    const { thing, words } = this.editing();
    const needsSeller = this.hasFirstStep() && !thing() && !words().provider_id;
    const seller = this.newSeller()?.id ?? (needsSeller ? this.lists().lastSeller() : undefined);
    if (seller) {
      this.chooseSeller(seller);
    }
  }

  protected chooseSeller(provider_id: number | undefined): void {
    const choice = { provider_id } as Partial<Words>;
    if (!this.editing().thing()) {
      // Nobody misses that choice alone: it doesn't count as something unsaved.
      this.editing().before.update((before) => ({ ...before, ...choice }));
    }
    this.editing().write(choice);
  }

  /** What was written waits for the way back, also through a reload. */
  protected becomeSeller(): void {
    this.editing().unsaved.keep(true);
    const uid = this.box()!.objid;
    keepWayBack({
      state: { name: 'vontrelApp.context.subapp' },
      toParams: { type: 'context', uid, appname: this.app().uri, subappname: 'new' },
      offer: this.editing().thing(),
    });
    this.dialog.close(FOR_A_SELLER);
  }
}
