import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  contentChild,
  contentChildren,
  inject,
  input,
  linkedSignal,
  model,
  signal,
} from '@angular/core';
import { mdiArrowDown, mdiArrowUp, mdiChevronDown } from '@mdi/js';

import { drawInSteps } from '../../core/draw-in-steps';
import type { Identified } from '../../core/merged';
import { Order, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../focus-beside';
import { sayingResults } from '../lists/saying-results';
import { turningPages } from '../lists/turning-pages';
import { VnNothingFound } from '../lists/vn-nothing-found';
import { PAGE_SIZES, VnPager, hasPages } from '../lists/vn-pager';
import { VnIcon } from '../vn-icon';
import { VnLoading } from '../vn-loading';
import { NearRows } from './near-rows';
import type { TableList } from './table-list';
import { VnCell } from './vn-cell';
import { VnColumn } from './vn-column';
import { VnDetail } from './vn-detail';
import { VnHeading } from './vn-heading';
import { VnTableOrder } from './vn-table-order';

type Id = Identified['id'];

/** Tables up to this number of rows are rendered in one go. */
const RENDERED_AT_ONCE = 20;
/**
 * Number of rows that a longer table renders first: about as many as fit on the screen. More rows fit when the user
 * opens another page, which scrolls the table to the top of the window.
 */
const renderedFirst = (isFirstPage: boolean): number => (innerWidth < 600 ? 8 : isFirstPage ? 12 : 16);

interface Places {
  readonly byId: ReadonlyMap<Id, number>;
  /** Number of rows to render so far. New rows follow in steps, so that a slow device shows the first ones soon. */
  readonly due: number;
}

let tables = 0;

/**
 * Table with a `*vnColumn` for each column. In a narrow container each row becomes a block, with the names of its
 * columns as labels. Any other content is shown while there are no rows.
 */
@Component({
  selector: 'vn-table',
  imports: [TranslatePipe, VnCell, VnIcon, VnLoading, VnNothingFound, VnPager, VnTableOrder],
  templateUrl: './vn-table.html',
  styleUrl: './vn-table.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.pressable]': 'isPressable()' },
})
export class VnTable<Row extends Identified> {
  readonly label = input.required<string>();
  readonly list = input.required<TableList<Row>>();
  /** Ids of the ticked rows on all pages. If `undefined`, there are no checkboxes. */
  readonly ticked = model<readonly Id[]>();
  /** Tells which rows are highlighted by a background colour. */
  readonly marked = input<(row: Row) => boolean>();
  /**
   * For tables with any number of columns, as defined by the service. Words are not broken; the table scrolls sideways
   * instead.
   */
  readonly isWide = input(false, { transform: booleanAttribute });
  /** Whether a click anywhere in a row counts as a click on its first button. */
  readonly isPressable = input(false);

  readonly pageSizes = input(PAGE_SIZES);
  /** Names the checkbox and the button of a row. By default, the columns with the role `name` do that. */
  readonly nameOf = input<(row: Row) => string>();

  private readonly given = contentChildren<VnColumn<Row, string>>(VnColumn);
  protected readonly columns = computed(() => {
    const isNamed = this.given().some((column) => column.vnColumnAs() === 'name');
    return this.given().map((column, index) => ({
      column,
      as: isNamed || index > 0 ? column.vnColumnAs() : 'name',
    }));
  });
  /** Whether a narrow container hides some cells of a row until the user opens it. */
  protected readonly isLong = computed(() => this.columns().some(({ as }) => as === 'rest'));
  /** Columns by which the table can be sorted. */
  protected readonly orders = computed(() =>
    this.given().flatMap((column) => {
      const by = column.vnColumnBy();
      return by ? [{ by, name: column.vnColumnName() }] : [];
    }),
  );
  protected readonly heading = contentChild<VnHeading<Row>>(VnHeading);
  protected readonly detail = contentChild<VnDetail<Row>>(VnDetail);
  /** Number of cells in a row. */
  protected readonly width = computed(
    () => this.columns().length + Number(!!this.ticked()) + Number(!!this.detail()),
  );
  protected readonly opened = signal<readonly Id[]>([]);

  /**
   * The list if a search or filter is active, otherwise `undefined`. If nothing is found, the user can clear the search
   * and the filters.
   */
  protected readonly narrowed = computed(() => {
    const list = this.list();
    return list instanceof PagedList && list.isNarrowed() ? list : undefined;
  });
  protected readonly areAllTicked = computed(() =>
    this.list()
      .items()
      .every(({ id }) => this.isTicked(id)),
  );
  protected readonly areSomeTicked = computed(() =>
    this.list()
      .items()
      .some(({ id }) => this.isTicked(id)),
  );

  /**
   * Assigns each row the number of the element that displays it. Rows keep their element, and with it the focus, while
   * they are in the list. If all rows are new, they reuse the existing elements, which is twice as fast on slow
   * devices.
   */
  private readonly places = linkedSignal<readonly Row[], Places>({
    source: () => this.list().items(),
    computation: (rows, before) => {
      const known = before?.value.byId;
      const first = rows.length > RENDERED_AT_ONCE ? renderedFirst(!known?.size) : RENDERED_AT_ONCE;
      const staying = rows.map(({ id }) => known?.has(id)).lastIndexOf(true) + 1;
      if (known && staying > 0) {
        const next = Math.max(...known.values()) + 1;
        const drawn = Math.min(before.value.due, before.source.length);
        // If rows were inserted, render as many more rows, so that those below them don't disappear.
        const added = Math.max(0, Math.min(rows.length - before.source.length, RENDERED_AT_ONCE));
        return {
          byId: new Map(rows.map(({ id }, index) => [id, known.get(id) ?? next + index])),
          due: Math.max(first, Math.min(staying, drawn + added)),
        };
      }
      const free = [...(known?.values() ?? [])];
      const next = Math.max(-1, ...free) + 1;
      return {
        byId: new Map(rows.map(({ id }, index) => [id, free[index] ?? next + index])),
        due: first,
      };
    },
  });
  protected readonly nearRows = new NearRows(() => this.list().items());
  protected readonly drawn = computed(() => {
    const { byId, due } = this.places();
    const rows = this.list().items();
    return this.nearRows
      .rendered()
      .rows.slice(0, due)
      .filter(({ index }) => index < rows.length)
      .map(({ index, spaceBefore }) => ({
        row: rows[index],
        index,
        spaceBefore,
        place: byId.get(rows[index].id),
      }));
  });

  protected readonly hasPages = hasPages;
  protected readonly begin = turningPages(() => this.list().items());
  private readonly id = `vn-table-${(tables += 1)}-`;
  protected readonly directions: Partial<Record<Order, string>> = { asc: 'ascending', desc: 'descending' };
  protected readonly icons = { ascending: mdiArrowUp, descending: mdiArrowDown, open: mdiChevronDown };

  constructor() {
    sayingResults(this.list, (by) => this.orders().find((order) => order.by === by)?.name);
    // Add the listener here, since a listener in `host` would trigger change detection for all rows with each click.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', (event) =>
      this.press(event),
    );
    drawInSteps(
      () => this.places().due,
      () => this.nearRows.rendered().rows.length,
      // Render 20 times as many rows with each step. A page of 150 rows then takes only two steps, each of which makes
      // the browser lay out the whole table again.
      (due) => this.places.update((places) => ({ ...places, due: due * 20 })),
    );
  }

  protected sort(by: string): void {
    const now = this.list().choice();
    void this.list().restart({ by, order: now.by === by && now.order === 'asc' ? 'desc' : 'asc' });
  }

  /** Clears the search and the filters. The clicked button disappears, so the focus moves to an element beside it. */
  protected async widen(list: PagedList<Row>): Promise<void> {
    const moveFocus = focusBeside();
    await list.widen();
    await moveFocus();
  }

  /** Returns the id of a cell that contains a part of the row's name. */
  protected nameId(row: Row, index: number): string {
    return `${this.id}${row.id}-${index}`;
  }

  /** Returns the ids of all cells that make up the row's name, for `aria-labelledby`. */
  protected nameIds(row: Row): string | null {
    if (this.nameOf()) {
      return null;
    }
    return this.columns()
      .flatMap(({ as }, index) => (as === 'name' ? [this.nameId(row, index)] : []))
      .join(' ');
  }

  protected toggled(ids: readonly Id[], id: Id): readonly Id[] {
    return ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
  }

  /** Ticks all rows of the current page. If all are ticked already, clears them. */
  protected tickAll(): void {
    const here = this.list()
      .items()
      .map(({ id }) => id);
    const others = this.ticked()!.filter((id) => !here.includes(id));
    this.ticked.set(this.areAllTicked() ? others : [...others, ...here]);
  }

  /** Clicks the first button of a row, unless the user has clicked another control or has selected text. */
  private press({ target }: Event): void {
    const pressed = target as Element;
    const button = this.isPressable() && pressed.closest('tbody tr')?.querySelector('button');
    if (button && !pressed.closest('button, a, input') && !getSelection()?.toString()) {
      // When a dialog opened by the button closes, the focus returns to the button.
      button.focus();
      button.click();
    }
  }

  private isTicked(id: Id): boolean {
    return this.ticked()?.includes(id) ?? false;
  }
}
