import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiHistory } from '@mdi/js';

import type {
  AvailableStatus,
  ItemProcessingStatus,
  Order,
  OrderHistoryEntry,
  OrderItem,
  OrderProcessingStatus,
} from '../../../contract/orders';
import { ChangeOnce } from '../../core/change-once';
import { readTime } from '../../core/dates';
import { Loading } from '../../core/loading';
import { StaleCheck } from '../../core/stale-check';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BackgroundSaving } from '../../ui/dialogs/background-saving';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnTakeFocus } from '../../ui/dialogs/vn-take-focus';
import { VnUnsaved } from '../../ui/dialogs/vn-unsaved';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { OrderSrv } from './order-srv';
import { OrderSynchronizer } from './order-synchronizer';
import { stateMeaning, stateName } from './state-texts';
import { VnOrderHistory } from './vn-order-history';

/** Id of the only brand whose orders have processing states. */
const FOOD_SHOP = 4;

type Processed = Pick<Order | OrderItem, 'id' | 'status_id' | 'status_name' | 'status_comment'>;

/** Dialog that changes the state of an order, or of one of its items, with an optional comment. */
@Component({
  selector: 'vn-status-dialog',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDialog,
    VnField,
    VnForm,
    VnTakeFocus,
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
  private readonly orderSrv = inject(OrderSrv);
  private readonly staleCheck = inject(StaleCheck);
  private readonly orderSynchronizer = inject(OrderSynchronizer);
  private readonly choices = viewChild.required<ElementRef<HTMLElement>>('choices');

  readonly order = input.required<Order>();
  /** Item to change. If absent, the order as a whole is changed. */
  readonly item = input<OrderItem>();
  readonly closed = output<unknown>();

  protected readonly kind = computed(() => (this.item() ? 'ORDER_ITEM' : 'ORDER'));
  protected readonly name = computed(() =>
    [this.item()?.product_title, this.order().id_code].filter(Boolean).join(', '),
  );

  /** Last saved state and comment of the order or item. */
  protected readonly present = linkedSignal<Processed>(() => this.item() ?? this.order());
  protected readonly picked = signal<AvailableStatus | undefined>(undefined);
  protected readonly next = computed(() => {
    const state = this.picked();
    return state && !this.isPresent(state) ? state : undefined;
  });
  protected readonly comment = signal('');
  protected readonly written = new BackgroundSaving({
    form: () => `state of ${this.kind()} ${this.present().id}`,
    values: () => this.next() && { picked: this.next(), comment: this.comment() },
    name: () => this.name(),
    deed: 'MISC.SAVED',
  });

  protected readonly loading = new Loading<void>();
  protected readonly offered = computed<readonly AvailableStatus[] | undefined>(() =>
    this.item()
      ? this.orderSynchronizer.getAvailableItemStatus()
      : this.orderSynchronizer.getAvailableOrderStatus(),
  );
  /**
   * States to choose from. The current one is included even while the others are loading, or if the service no longer
   * offers it.
   */
  protected readonly states = computed<readonly AvailableStatus[]>(() => {
    const { status_id: id, status_name: name } = this.present();
    const offered = this.offered() ?? [];
    return name && !offered.some(this.isPresent) ? [{ id, name }, ...offered] : offered;
  });
  protected readonly chosen = computed(() => this.next() ?? this.states().find(this.isPresent));

  protected readonly isHistory = signal(false);
  protected readonly icon = mdiHistory;
  protected readonly stateName = stateName;
  protected readonly stateMeaning = stateMeaning;

  protected readonly isPresent = ({ id }: AvailableStatus): boolean => id === this.present().status_id;

  constructor() {
    // A comment field or error message can shrink the list of states: keep the selected one in view.
    afterRenderEffect(() => {
      this.chosen();
      this.written.sending.failure();
      const chosen = this.choices().nativeElement.querySelector('label:has(:checked)');
      chosen?.scrollIntoView({ block: 'nearest' });
    });
  }

  ngOnInit(): void {
    const { picked, comment = '' } = this.written.giveBack()?.values ?? {};
    this.picked.set(picked);
    this.comment.set(comment);
    if (!this.offered()) {
      void this.loading.ask(() => this.askStates());
    }
  }

  /** Saves the selected state. The dialog stays open if the user has selected another one during the request. */
  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const next = this.next();
    if (next && (await this.written.run(() => this.goOn(next))) && !this.next()) {
      dialog.close();
    }
  }

  /** Resets the form, and moves the focus to the current state since the button that was pressed is now disabled. */
  protected discard(): void {
    this.picked.set(undefined);
    this.comment.set('');
    this.written.sending.forgive();
    this.choices().nativeElement.querySelector<HTMLElement>('.present input')?.focus();
  }

  /**
   * Loads the available states into `OrderSynchronizer`, where the next dialog finds them even if this one closes
   * first.
   */
  private async askStates(): Promise<void> {
    const { orderSrv, orderSynchronizer } = this;
    if (this.item()) {
      orderSynchronizer.setAvailableItemStatus(await orderSrv.getAvailableItemStatus(FOOD_SHOP));
    } else {
      orderSynchronizer.setAvailableOrderStatus(await orderSrv.getAvailableOrderStatus(FOOD_SHOP));
    }
  }

  private async goOn({ id: status_id, name }: AvailableStatus): Promise<void> {
    const { orderSrv, orderSynchronizer } = this;
    const { id } = this.present();
    const status_comment = this.comment().trim();
    const item = this.item();
    if (item) {
      const status_name = name as ItemProcessingStatus;
      await orderSrv.updateItemStatus(FOOD_SHOP, id, status_name, status_comment);
      orderSynchronizer.updateItem(item.order_id, id, { status_id, status_name, status_comment });
    } else {
      const status_name = name as OrderProcessingStatus;
      const history = await this.checkOrder(id);
      // Each request adds an entry to the history of the order.
      const countIn = (entries: readonly OrderHistoryEntry[]) =>
        entries.filter(({ status }) => status === name).length;
      const change = new ChangeOnce({
        look: () => orderSrv.getOrderHistory(id),
        hasArrived: (now, before) => countIn(now) > countIn(before),
      });
      await change.run(() => orderSrv.updateOrderStatus(FOOD_SHOP, id, status_name, status_comment), history);
      orderSynchronizer.updateOrder(id, 'status_id', status_id);
      orderSynchronizer.updateOrder(id, 'status_name', status_name);
      orderSynchronizer.updateOrder(id, 'status_comment', status_comment);
    }
    this.present.set({ id, status_id, status_name: name, status_comment });
    this.comment.set('');
  }

  /**
   * Throws if somebody else has just given the order another state, and shows that state. Returns the history of the
   * order, if the user may see it.
   */
  private async checkOrder(id: number): Promise<OrderHistoryEntry[] | undefined> {
    let history: OrderHistoryEntry[] | undefined;
    await this.staleCheck.check<Processed, Pick<Processed, 'status_name'>>({
      item: this.present(),
      find: async () => {
        history = await this.orderSrv.getOrderHistory(id);
        const timeOf = ({ created_on }: OrderHistoryEntry) => readTime(created_on).getTime();
        const last = [...history].sort((one, other) => timeOf(one) - timeOf(other)).at(-1);
        return (
          last && { id, status_id: last.status_id, status_name: last.status, status_comment: last.comment }
        );
      },
      values: ({ status_name }) => ({ status_name }),
      show: (latest) => this.present.set(latest),
    });
    return history;
  }
}
