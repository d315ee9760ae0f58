/*
 * Runs the order table through real components against a mocked HTTP backend, from pressing a
 * button in a row to the text shown after saving. The host component puts one order into
 * `OrderSynchronizer`, whose signal feeds the table, so a saved state has to travel through that
 * service to become visible. The helpers press, choose and write like a user, then answer the
 * pending requests. Requests must be answered in the order in which the dialogs send them, since a
 * later one is sent only after the earlier answer.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';

import type { Order, OrderItem } from '../../../contract/orders';
import { Loading } from '../../core/loading';
import { Translations } from '../../startup/translations';
import { HeldList } from '../../ui/table/held-list';
import { VnColumn } from '../../ui/table/vn-column';
import { VnDetail } from '../../ui/table/vn-detail';
import { VnTable } from '../../ui/table/vn-table';
import { OrderSynchronizer } from './order-synchronizer';
import { VnOrderItems } from './vn-order-items';
import { VnOrderStatus } from './vn-order-status';
import { VnOrderStatusBasic } from './vn-order-status-basic';

/**
 * Prices are in cents: 1999 is displayed as 19,99 €, and three pieces as 59,97 €.
 */
const honey: Partial<OrderItem> = {
  id: 81,
  order_id: 8,
  product_title: 'Miele',
  provider_title: 'Orto',
  unit_price: 1999,
  qty: 3,
  status_id: 21,
  status_name: 'ITEM_CREATED',
};
/**
 * The cast permits leaving out fields that these tests don't need. The second item has an empty
 * state name, which stands for an item without a state.
 */
const order = {
  id: 8,
  id_code: 'F-8',
  status_id: 3,
  status_name: 'READY_FOR_TRANSIT',
  status_comment: 'Tre colli',
  items: [honey, { ...honey, id: 82, product_title: 'Cera', status_id: 0, status_name: '' }],
} as Order;

const states = [
  { id: 1, name: 'CREATED' },
  { id: 3, name: 'READY_FOR_TRANSIT' },
  { id: 4, name: 'IN_TRANSIT' },
];

@Component({
  imports: [VnColumn, VnDetail, VnOrderItems, VnOrderStatus, VnOrderStatusBasic, VnTable],
  template: `
    <vn-table label="Ordini" [list]="list">
      <vn-order-status
        *vnColumn="let order of list; name: 'Stato'"
        [order]="order"
        [statusId]="order.status_id"
        [statusName]="order.status_name"
        [id]="order.id"
      />
      <vn-order-status-basic
        *vnColumn="let order of list; name: 'Per chi aspetta'"
        [clusterId]="4"
        [orderId]="order.id"
        [statusName]="order.status_name"
      />
      <vn-order-items *vnDetail="let order of list" [order]="order" [reader]="reader()" />
    </vn-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Orders {
  private readonly orderSynchronizer = inject(OrderSynchronizer);
  readonly reader = signal<'operator' | 'buyer' | 'other'>('operator');
  /**
   * Reads `orderSynchronizer`, so it must be declared after that field. Since the list is built on
   * the signal, every update of the synchronizer reaches the table.
   */
  readonly list = new HeldList(new Loading(), this.orderSynchronizer.orders);

  constructor() {
    // The same constant serves each test. That works because `updateOrder` and `updateItem` copy
    // what they change instead of writing to it.
    this.orderSynchronizer.setOrders([order]);
  }
}

describe('orders in a table', () => {
  let fixture: ComponentFixture<Orders>;

  /** Waits until a response has been rendered. */
  const settle = async () => {
    // A timer fires only after the promise callbacks that are already queued, so code awaiting the
    // response has continued before stability is checked.
    await new Promise((resolve) => setTimeout(resolve));
    await fixture.whenStable();
  };
  // Gives the text of the match at index `at`, or `undefined` if there is none. `\s` also covers
  // the no-break space that currency formatting puts before €, so expectations can use plain
  // spaces.
  const text = (selector: string, at = 0) =>
    document.querySelectorAll(selector)[at]?.textContent.replace(/\s+/g, ' ').trim();
  // Clicks the first button whose text contains `name`, and throws if there is none. When a dialog
  // is already open, the wait below ends at once.
  const press = async (name: string, within = 'vn-dialog') => {
    const buttons = [...document.querySelectorAll<HTMLElement>(`${within} button`)];
    buttons.find(({ textContent }) => textContent.includes(name))!.click();
    // Dialogs are loaded lazily. On a busy machine, another one shows that until they appear.
    const opened = 'vn-dialog:not(vn-loading-dialog *)';
    await vi.waitFor(() => expect(document.querySelector(opened)).not.toBeNull(), { timeout: 5000 });
    await settle();
  };
  const choose = async (state: string) => {
    const choices = [...document.querySelectorAll<HTMLElement>('vn-status-dialog label')];
    choices
      .find(({ textContent }) => textContent.includes(state))!
      .querySelector('input')!
      .click();
    await fixture.whenStable();
  };
  const write = async (comment: string) => {
    const field = document.querySelector('textarea')!;
    field.value = comment;
    // Setting `value` from code fires no event, so the form would not notice the text without this
    // one.
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  // Answers the one pending request whose URL ends with `path`, and returns the body that was
  // sent. `expectOne` fails on none as well as on several, so this also detects duplicate
  // requests.
  const answer = async (path: string, body: object) => {
    const request = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith(path));
    request.flush(body);
    await settle();
    return request.request.body;
  };
  /** Answers both requests that give the order another state. The first one finds changes by others. */
  const process = async (body: object) => {
    // An empty history has no latest entry that could differ from the displayed state, so saving
    // goes on to the second request.
    await answer('v2/store/order/8/processing-history', []);
    return answer('v2/store/process-order/8', body);
  };

  beforeEach(async () => {
    // Dialogs are never really made modal here. `scrollIntoView` is replaced as well because the
    // state dialog calls it after rendering.
    Object.assign(HTMLDialogElement.prototype, { showModal: vi.fn(), close: vi.fn() });
    Element.prototype.scrollIntoView = () => undefined;
    // Translations return their key, so expectations compare keys such as ORDER_STATUS.CREATED.
    // The language still matters for dates and amounts.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Translations, useValue: { get: (key: string) => key, lang: () => 'it' } },
      ],
    });
    fixture = TestBed.createComponent(Orders);
    // The helpers search the whole document, so the table has to be attached to it.
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();
  });

  // A dialog left open by one test would otherwise be the first match for the selectors of the
  // next.
  afterEach(() =>
    document.querySelectorAll('vn-status-dialog, vn-order-history-dialog').forEach((it) => it.remove()),
  );

  it('save a new state only once, and display it at once with its comment', async () => {
    await press('VERBS.MODIFY', 'vn-order-status');
    await answer('order-processing/available-status', states);
    expect(text('vn-status-dialog .present')).toBe('ORDER_STATUS.READY_FOR_TRANSIT');
    expect(text('.words')).toContain('Tre colli');
    await choose('IN_TRANSIT');
    await write(' Il gallo saluta ');
    const save = document.querySelector<HTMLElement>('vn-status-dialog [type=submit]')!;
    // Both clicks come before any answer. If the second one started another save, `expectOne` in
    // `process` would find two requests and fail.
    save.click();
    save.click();
    // The typed comment had spaces at both ends, which are trimmed before sending.
    expect(await process({})).toEqual({
      cluster_id: 4,
      action: 'IN_TRANSIT',
      status_comment: 'Il gallo saluta',
    });
    expect(document.querySelector('vn-status-dialog')).toBeNull();
    expect(text('vn-order-status')).toContain('ORDER_STATUS.IN_TRANSIT');
    expect(TestBed.inject(OrderSynchronizer).orders()[0].status_comment).toBe('Il gallo saluta');

    await press('MISC.VIEW_HISTORY', 'vn-order-status-basic');
    const entry = { status_id: 4, status: 'IN_TRANSIT', created_on: '2026-03-05 07:20:00' };
    await answer('v2/store/order/8/processing-history', [
      entry,
      { ...entry, created_on: '2026-03-06 07:20:00', comment: 'Il gallo saluta' },
    ]);
    expect(text('vn-order-history li')).toContain('05 mar 2026');
    expect(text('vn-order-history li', 1)).toContain('— “Il gallo saluta”');
  });

  it('keep the selected state and the typed comment when saving fails', async () => {
    await press('VERBS.MODIFY', 'vn-order-status');
    // The response itself has a success status. The `error` field in its body is what makes
    // loading fail and supplies the message.
    await answer('order-processing/available-status', { error: 'Furgone in panne' });
    expect(text('vn-status-dialog [role=alert]')).toBe('Furgone in panne');
    await press('MISC.RETRY');
    await answer('order-processing/available-status', states);

    const buttons = () =>
      [...document.querySelectorAll<HTMLButtonElement>('vn-save-bar button')].map(({ disabled }) => disabled);
    // Nothing has been picked yet, so there is nothing to save or to discard.
    expect(buttons()).toEqual([true, true]);
    await choose('CREATED');
    expect(buttons()).toEqual([false, false]);
    await write('Da rifare');
    await press('SAVE_BTN');
    await process({ error: 'Troppo tardi' });
    expect(text('vn-save-bar [role=alert]')).toBe('Troppo tardi');
    expect(text('vn-status-dialog label:has(:checked)')).toBe('ORDER_STATUS.CREATED');
    expect(document.querySelector('textarea')!.value).toBe('Da rifare');
    // The failed request ends `goOn` before it updates the synchronizer, so the table keeps the
    // old state.
    expect(text('vn-order-status')).toContain('ORDER_STATUS.READY_FOR_TRANSIT');
    await press('PHRASE.LABEL_188');
    expect(text('vn-status-dialog label:has(:checked)')).toBe('ORDER_STATUS.READY_FOR_TRANSIT');
  });

  it('show the state that somebody else has just chosen, before it can be replaced', async () => {
    await press('VERBS.MODIFY', 'vn-order-status');
    await answer('order-processing/available-status', states);
    await choose('IN_TRANSIT');
    await press('SAVE_BTN');
    // Only `setTimeout` is faked. `shouldAdvanceTime` moves the fake clock along with real time,
    // without which the timer in `settle` would never fire.
    vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true });
    const cancelled = { status_id: 1, status: 'CREATED', created_on: '2026-03-05 07:20:00', comment: '' };
    // The entry has state 1 while the dialog was opened with 3, so the check throws and no request
    // to process the order follows.
    await answer('v2/store/order/8/processing-history', [cancelled]);
    expect(text('vn-save-bar [role=alert]')).toBe('MISC.CHANGED_SINCE');
    expect(text('vn-status-dialog .present')).toBe('ORDER_STATUS.CREATED');
    // The user's choice, state 4, still differs from the new present state 1, so it stays selected
    // and can be saved again.
    expect(text('vn-status-dialog label:has(:checked)')).toBe('ORDER_STATUS.IN_TRANSIT');
    vi.advanceTimersByTime(1500);
    await press('SAVE_BTN');
    expect(await process({})).toMatchObject({ action: 'IN_TRANSIT' });
    vi.useRealTimers();
  });

  it('keep the dialog open if another state was selected during the request', async () => {
    await press('VERBS.MODIFY', 'vn-order-status');
    await answer('order-processing/available-status', states);
    await choose('IN_TRANSIT');
    await write('Il gallo saluta');
    await press('SAVE_BTN');
    // Picked while the first save is waiting. Once IN_TRANSIT is saved, CREATED still counts as an
    // unsaved choice, which keeps the dialog open.
    await choose('CREATED');
    await process({});
    expect(text('vn-status-dialog .present')).toBe('ORDER_STATUS.IN_TRANSIT');
    expect(text('vn-status-dialog label:has(:checked)')).toBe('ORDER_STATUS.CREATED');
    await press('SAVE_BTN');
    // The first save emptied the comment field, so its text isn't sent a second time.
    expect(await process({})).toEqual({ cluster_id: 4, action: 'CREATED' });
    expect(document.querySelector('vn-status-dialog')).toBeNull();
  });

  it('expand to their items, each with a state of its own', async () => {
    fixture.nativeElement.querySelector('[aria-expanded]').click();
    await fixture.whenStable();
    expect(text('vn-order-items li')).toMatch(
      /^MieleOrto 19,99 € X 3 59,97 € ORDER_ITEM_STATUS.ITEM_CREATED/,
    );
    await press('VERBS.MODIFY', 'vn-order-item-status');
    await answer('item-processing/available-status', [{ id: 23, name: 'ITEM_PACKAGED' }]);
    await choose('ITEM_PACKAGED');
    await press('SAVE_BTN');
    // Saving an item sends no history request first, hence `answer` instead of `process`.
    expect(await answer('v2/store/process-item/81', {})).toEqual({ cluster_id: 4, action: 'ITEM_PACKAGED' });

    fixture.componentInstance.reader.set('buyer');
    await fixture.whenStable();
    // The pattern ends right after the state: a buyer gets no button to change it.
    expect(text('vn-order-items li')).toMatch(/^MieleOrto .* ORDER_ITEM_STATUS.ITEM_PACKAGED$/);
    fixture.componentInstance.reader.set('other');
    await fixture.whenStable();
    // Other readers don't see the seller, so the price follows the title directly. This item has
    // no state to show either.
    expect(text('vn-order-items li', 1)).toMatch(/^Cera 19,99 € X 3 59,97 €$/);
  });
});
