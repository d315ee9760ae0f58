/*
 * Renders a `VnTable` in a small host component, operates it by clicks as a user would, and checks
 * the visible rows, checkboxes, focus and queries. The host starts with a `HeldList`, which works
 * on the rows in memory; some tests replace it with a `PagedList`, whose simulated service records
 * each query in `asked`. Tests have to wait for `whenStable()` before they read the page, since
 * changed signals are rendered later.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { Loading } from '../../core/loading';
import { ListQuery, PagedList } from '../../core/paged-list';
import { Translations } from '../../startup/translations';
import { HeldList } from './held-list';
import { VnColumn } from './vn-column';
import { VnDetail } from './vn-detail';
import { VnTable } from './vn-table';

/**
 * The names differ in case, accent and digits: a plain comparison of strings would put 'Panca 10'
 * before 'panca 9' and 'Àncora' last. The last two totals are equal, to show that sorting keeps
 * the order of such rows.
 */
const orders = ['Panca 10', 'panca 9', 'Àncora', 'Zoccolo'].map((name, index) => ({
  id: index + 1,
  name,
  total: [900, 1000, 20, 20][index],
}));

const asked: ListQuery[] = [];

/**
 * The first column takes its text from a field, the second from a template, so both ways of
 * rendering a cell are covered. No column has the role 'name', so the table gives it to the first
 * one.
 */
@Component({
  imports: [VnColumn, VnDetail, VnTable],
  template: `
    <vn-table label="Orders" [list]="list()" [(ticked)]="ticked">
      <ng-container *vnColumn="let order of list(); name: 'Name'; by: 'name'; text: 'name'" />
      <span *vnColumn="let order of list(); name: 'Total'; by: 'total'">{{ order.total }}</span>
      <p *vnDetail="let order of list()">All about {{ order.name }}</p>
      Nothing was ordered.
    </vn-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Orders {
  readonly rows = signal(orders);
  private readonly loading = new Loading<true>();
  readonly held = new HeldList(this.loading, this.rows, { perPage: 2 });
  /**
   * The service returns the same two rows for every page and order, so tests of sorting and paging
   * have to look at the queries instead of the rows. The total of 4 makes two pages.
   */
  readonly paged = new PagedList<(typeof orders)[number]>(
    async (query) => {
      asked.push(query);
      const isGone = query.search !== '';
      return { data: isGone ? [] : orders.slice(0, 2), total: isGone ? 0 : orders.length };
    },
    { perPage: 2, by: 'name', order: 'asc' },
  );
  readonly list = signal<HeldList<(typeof orders)[number]> | typeof this.paged>(this.held);
  readonly ticked = signal<readonly (number | string)[]>([]);

  constructor() {
    // The answer carries no rows; the held list reads them from the `rows` signal.
    void this.loading.ask(async () => true);
  }
}

describe('a table', () => {
  let fixture: ComponentFixture<Orders>;
  const page = () => fixture.nativeElement as HTMLElement;
  // Names on the open page, in the order of display. The class comes from the role of the first
  // column.
  const shown = () =>
    [...page().querySelectorAll('tbody tr > .name')].map((cell) => cell.textContent?.trim() ?? '');
  // Clicks the match at position `at`, counted from 0, and waits until the result is rendered. It
  // throws if there is no such element.
  const click = async (selector: string, at = 0) => {
    page().querySelectorAll<HTMLElement>(selector)[at].click();
    await fixture.whenStable();
  };

  beforeEach(async () => {
    // Empties the array in place, since the simulated service of each host pushes to this same
    // one.
    asked.length = 0;
    // Opening another page scrolls the table, and a simulated DOM such as jsdom doesn't implement
    // this method.
    Element.prototype.scrollIntoView = () => undefined;
    // Translations return their key, which is why the tests look for labels such as
    // 'MISC.NEXT_PAGE'.
    TestBed.configureTestingModule({
      providers: [{ provide: Translations, useValue: { get: (key: string) => key } }],
    });
    fixture = TestBed.createComponent(Orders);
    await fixture.whenStable();
  });

  it('sorts and divides the rows of a `HeldList` itself', async () => {
    expect(shown()).toEqual(['Panca 10', 'panca 9']);
    await click('th button');
    // The whole list is sorted before it is divided: row 3 comes from the second page.
    expect(shown()).toEqual(['Àncora', 'panca 9']);
    expect(page().querySelector('[aria-sort=ascending]')?.textContent).toContain('Name');
    await click('[aria-label="MISC.NEXT_PAGE"]');
    expect(shown()).toEqual(['Panca 10', 'Zoccolo']);
    // Sorting by another column opens the first page. Rows with equal values keep their order.
    await click('th button', 1);
    expect(shown()).toEqual(['Àncora', 'Zoccolo']);
    await click('th button', 1);
    expect(shown()).toEqual(['panca 9', 'Panca 10']);
  });

  it('has the service sort and divide the rows of a `PagedList`', async () => {
    fixture.componentInstance.list.set(fixture.componentInstance.paged);
    await fixture.componentInstance.paged.restart();
    await fixture.whenStable();
    await click('th button');
    await click('[aria-label="MISC.NEXT_PAGE"]');
    await click('th button', 1);
    // The first query comes from `restart()` above. The list was already sorted by name in
    // ascending order, so the first click on that header reverses it. Another column starts
    // ascending, on page 1.
    expect(asked.slice(1)).toMatchObject([
      { by: 'name', order: 'desc', page: 1 },
      { by: 'name', order: 'desc', page: 2 },
      { by: 'total', order: 'asc', page: 1 },
    ]);
  });

  it('shows its text for an empty list only if no search hides the rows', async () => {
    const { list, paged, rows } = fixture.componentInstance;
    expect(page().textContent).not.toContain('Nothing was ordered.');
    rows.set([]);
    await fixture.whenStable();
    expect(page().textContent).toContain('Nothing was ordered.');

    list.set(paged);
    // This list is empty too, but because of a search, so the table offers to clear it instead.
    await paged.restart({ search: 'x' });
    await fixture.whenStable();
    expect(page().textContent).not.toContain('Nothing was ordered.');
    await click('vn-nothing-found button');
    expect(shown()).toHaveLength(2);
  });

  it('keeps the ticks of other pages', async () => {
    const { ticked } = fixture.componentInstance;
    const all = () => page().querySelector<HTMLInputElement>('thead input')!;
    await click('tbody input', 1);
    // Only row 2 of the two visible rows is ticked, so the checkbox in the header is neither on
    // nor off.
    expect([ticked(), all().checked, all().indeterminate]).toEqual([[2], false, true]);
    await click('[aria-label="MISC.NEXT_PAGE"]');
    // The header checkbox reflects the open page only, although row 2 is still ticked.
    expect([all().checked, all().indeterminate]).toEqual([false, false]);
    await click('thead input');
    expect([ticked(), all().checked]).toEqual([[2, 3, 4], true]);
    await click('thead input');
    // Clearing affects the rows 3 and 4 of this page and leaves the tick of row 2 on the other
    // one.
    expect(ticked()).toEqual([2]);
    await click('[aria-label="MISC.PREVIOUS_PAGE"]');
    expect([...page().querySelectorAll<HTMLInputElement>('tbody input')].map((box) => box.checked)).toEqual([
      false,
      true,
    ]);
  });

  it('keeps the element of a row, with the focus, when other rows are removed', async () => {
    fixture.componentInstance.rows.set(orders.slice(0, 2));
    await fixture.whenStable();
    // The button of row 2. When row 1 goes, row 2 moves up but has to keep its own element: if it
    // took over that of row 1, the text would be right and the focus lost.
    const kept = page().querySelectorAll<HTMLElement>('tbody [aria-expanded]')[1];
    kept.focus();
    fixture.componentInstance.rows.set(orders.slice(1, 2));
    await fixture.whenStable();
    expect(shown()).toEqual(['panca 9']);
    expect(document.activeElement).toBe(kept);
  });

  it('keeps opened rows open when the order changes', async () => {
    await click('tbody [aria-expanded]', 1);
    await click('th button');
    // Sorting by name replaces row 1 with row 3 on this page, while row 2 stays. Opened rows are
    // remembered by id, so its detail remains.
    expect(page().querySelector('.detail')?.textContent).toBe('All about panca 9');
    await click('tbody [aria-expanded=true]');
    expect(page().querySelector('.detail')).toBeNull();
  });
});
