import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';

import { Drawing } from '../../core/drawing';
import type { Identified } from '../../core/merged';
import { nextFrame } from '../../core/next-frame';
import type { PagedList } from '../../core/paged-list';
import type { ListView } from '../search/vn-generic-search';
import { VnCell } from '../table/vn-cell';
import { VnLoading } from '../vn-loading';
import { showingMore } from './show-more';
import { turningPages } from './turning-pages';
import { LONGEST_PAGE, VnListEnd } from './vn-list-end';

/** As many as most pages have. They are drawn in one go. */
const FEW = 20;
/** Of more than that, about as many as one sees at first. */
const IN_SIGHT = 6;
/** Milliseconds of a frame in which more of them are drawn. A slow device draws one. */
const ROOM = 8;

/** The cards of a list, and what becomes of them while others are on their way. */
@Component({
  selector: 'vn-card-list',
  imports: [VnCell, VnListEnd, VnLoading],
  templateUrl: './vn-card-list.html',
  styleUrl: './vn-card-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardList {
  readonly list = input.required<PagedList<Identified>>();
  /** Draws one of them: a template with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly view = input<ListView>();

  /** How many are due: hundreds of them would hold up the page. Those that are there stay when a few come among them. */
  private readonly due = linkedSignal<readonly Identified[], number>({
    source: () => this.list().items(),
    computation: (rows, before) => {
      const drawn = new Set(before?.source.slice(0, before.value).map(({ id }) => id));
      const staying = rows.map(({ id }) => drawn.has(id)).lastIndexOf(true) + 1;
      return rows.length > FEW ? Math.min(staying, drawn.size) + IN_SIGHT : FEW;
    },
  });
  private frameBegan = 0;
  protected readonly cell = computed(() => this.card() as TemplateRef<{ $implicit: Identified }>);
  protected readonly drawn = computed(() => this.list().items().slice(0, this.due()));

  /** The rest is drawn once somebody comes near it. */
  protected readonly isCut = computed(() => {
    const { length } = this.list().items();
    return length > LONGEST_PAGE && this.due() < length;
  });
  private readonly end = viewChild(VnListEnd);

  /** Cards that have a place of their own, and don't come instead of others. */
  protected readonly awaited = computed(
    () => this.list().isGrowing() || (this.list().loading.underWay() && this.list().items().length === 0),
  );
  protected readonly places = Array(6);

  readonly showMore = showingMore('.card');
  /** Another page stands in the place of the former. */
  readonly begin = turningPages(() => this.list().items(), '.card');

  constructor() {
    const drawing = inject(Drawing);
    afterRenderEffect(() => {
      const due = this.due();
      if (this.isCut() ? this.end()?.isNear() : due < this.list().items().length) {
        const drawMore = () => this.due.update((now) => (now === due ? due + 1 : now));
        void this.roomInFrame().then(() => drawing.inTurn(drawMore));
      }
    });
  }

  /** Whoever scrolls meanwhile must not be held up. */
  private async roomInFrame(): Promise<void> {
    if (performance.now() - this.frameBegan > ROOM) {
      await nextFrame();
      this.frameBegan = performance.now();
    }
  }
}
