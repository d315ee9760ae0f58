import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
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

import { Drawing } from '../../core/drawing';
import type { Identified } from '../../core/merged';
import { Order, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../focus-beside';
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

/** Rows that are drawn in one go. */
const FEW = 20;
/** Of more than that, as many as one sees at first. A further page begins at the top of the window. */
const inSight = (isFirstPage: boolean): number => (innerWidth < 600 ? 8 : isFirstPage ? 12 : 16);

interface Places {
  readonly byId: ReadonlyMap<Id, number>;
  /** How many rows are due. New ones come part by part, so that a slow device draws the first ones at once. */
  readonly due: number;
}

let tables = 0;

/**
 * A list in columns, each a `*vnColumn`. Where there is little room a row stands by itself, with the names of its
 * columns. What else stands inside is shown when there is no row at all.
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
  /** The ids of all that are ticked, also on other pages. Absent: none can be. */
  readonly ticked = model<readonly Id[]>();
  /** Rows that stand out by their colour. */
  readonly marked = input<(row: Row) => boolean>();
  /** Where the service says how many columns there are. Words stay whole: what has no room lies further to the side. */
  readonly isWide = input(false, { transform: booleanAttribute });
  /** A click anywhere in a row is as good as one on its first button. */
  readonly isPressable = input(false);

  /** How long its pages may be. */
  readonly pageSizes = input(PAGE_SIZES);

  private readonly given = contentChildren<VnColumn<Row, string>>(VnColumn);
  protected readonly columns = computed(() => {
    const isNamed = this.given().some((column) => column.vnColumnAs() === 'name');
    return this.given().map((column, index) => ({
      column,
      as: isNamed || index > 0 ? column.vnColumnAs() : 'name',
    }));
  });
  /** A row that stands by itself is too long to be shown at once. */
  protected readonly isLong = computed(() => this.columns().some(({ as }) => as === 'rest'));
  /** What its rows can be ordered by. */
  protected readonly orders = computed(() =>
    this.given().flatMap((column) => {
      const by = column.vnColumnBy();
      return by ? [{ by, name: column.vnColumnName() }] : [];
    }),
  );
  protected readonly heading = contentChild<VnHeading<Row>>(VnHeading);
  protected readonly detail = contentChild<VnDetail<Row>>(VnDetail);
  /** In cells. */
  protected readonly width = computed(
    () => this.columns().length + Number(!!this.ticked()) + Number(!!this.detail()),
  );
  protected readonly opened = signal<readonly Id[]>([]);

  /** What hides all rows can be taken away. */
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
   * The places that its rows are drawn in. Each row keeps its own as long as it is there, with the focus in it. Where none
   * of them is left, the next page takes their places over, which takes a slow device half as long as to build new ones.
   */
  private readonly places = linkedSignal<readonly Row[], Places>({
    source: () => this.list().items(),
    computation: (rows, before) => {
      const known = before?.value.byId;
      const first = rows.length > FEW ? inSight(!known?.size) : FEW;
      const staying = rows.map(({ id }) => known?.has(id)).lastIndexOf(true) + 1;
      if (known && staying > 0) {
        const next = Math.max(...known.values()) + 1;
        const drawn = Math.min(before.value.due, before.source.length);
        // A few that come among them push none out.
        const added = Math.max(0, Math.min(rows.length - before.source.length, FEW));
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
  protected readonly near = new NearRows(() => this.list().items());
  protected readonly drawn = computed(() => {
    const { byId, due } = this.places();
    const rows = this.list().items();
    return this.near
      .shown()
      .rows.slice(0, due)
      .filter(({ index }) => index < rows.length)
      .map(({ index, room }) => ({ row: rows[index], index, room, place: byId.get(rows[index].id) }));
  });

  protected readonly hasPages = hasPages;
  protected readonly begin = turningPages(() => this.list().items(), 'tbody');
  private readonly id = `vn-table-${(tables += 1)}-`;
  protected readonly directions: Partial<Record<Order, string>> = { asc: 'ascending', desc: 'descending' };
  protected readonly icons = { ascending: mdiArrowUp, descending: mdiArrowDown, open: mdiChevronDown };

  constructor() {
    const drawing = inject(Drawing);
    // From `host`, Angular would look through all rows with every click.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', (event) =>
      this.press(event),
    );
    afterRenderEffect(() => {
      const { due } = this.places();
      if (due < this.near.shown().rows.length) {
        // In few parts, a page of 150 rows in two: each has the browser lay out the whole table anew.
        void drawing.inTurn(() =>
          this.places.update((places) => (places.due === due ? { ...places, due: due * 20 } : places)),
        );
      }
    });
  }

  protected sort(by: string): void {
    const now = this.list().choice();
    void this.list().restart({ by, order: now.by === by && now.order === 'asc' ? 'desc' : 'asc' });
  }

  /** The button goes at once. */
  protected async widen(list: PagedList<Row>): Promise<void> {
    const goOn = focusBeside();
    await list.widen();
    await goOn();
  }

  /** The id of the cell that holds one part of a row's name. */
  protected nameId(row: Row, index: number): string {
    return `${this.id}${row.id}-${index}`;
  }

  /** The ids of all cells that a row's name is made of. */
  protected nameIds(row: Row): string {
    return this.columns()
      .flatMap(({ as }, index) => (as === 'name' ? [this.nameId(row, index)] : []))
      .join(' ');
  }

  protected toggled(ids: readonly Id[], id: Id): readonly Id[] {
    return ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
  }

  /** Those of this page. */
  protected tickAll(): void {
    const here = this.list()
      .items()
      .map(({ id }) => id);
    const others = this.ticked()!.filter((id) => !here.includes(id));
    this.ticked.set(this.areAllTicked() ? others : [...others, ...here]);
  }

  /** But for those who mark a text to copy it. */
  private press({ target }: Event): void {
    const pressed = target as Element;
    const button = this.isPressable() && pressed.closest('tbody tr')?.querySelector('button');
    if (button && !pressed.closest('button, a, input') && !getSelection()?.toString()) {
      // Whatever it opens leads back there.
      button.focus();
      button.click();
    }
  }

  private isTicked(id: Id): boolean {
    return this.ticked()?.includes(id) ?? false;
  }
}
