import { Signal, computed, inject, signal } from '@angular/core';

import type { ContextRow } from '../../../contract/boxes';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { BoxLevels, Place, PlaceRow } from '../../stores/box-levels';
import { ScenarioSrv } from '../../stores/scenario-srv';

const CONTEXTS_PER_PAGE = 30;
const SHORTEST_SEARCH = 1;
/** The level of the destination, and the levels that the context brings along, are no more than this together. */
const DEEPEST = 7;

/** Where a context can go: from the box that it stands in one goes down, searches, or goes up. */
export class Destinations extends BoxLevels {
  private readonly scenarioSrv = inject(ScenarioSrv);
  /** From the Oxel down to the box that the context stands in. */
  private readonly home = signal<readonly Place[]>([]);

  readonly way = new Loading<true>();
  /** No box below it can take in the context, with all that this holds. */
  readonly lastLevel = computed(() => DEEPEST - Number(this.context().depth));
  readonly isHome = computed(() => sameId(this.box()?.id, this.home().at(-1)?.id));
  override readonly rows = computed<readonly PlaceRow[]>(() => {
    const { id } = this.context();
    return this.contexts.items().filter((row) => !sameId(row.id, id) && !sameId(row.parentid, id));
  });

  constructor(private readonly context: Signal<ContextRow>) {
    super(CONTEXTS_PER_PAGE, SHORTEST_SEARCH);
  }

  start(): void {
    void this.way.ask(async (left) => {
      const path = await this.scenarioSrv.getObjRoots(this.context().id);
      if (!left.aborted) {
        this.home.set(path.slice(0, -1));
        this.show(this.home());
      }
      return true;
    });
  }

  /** Whoever searches from further down may have gone astray: all that lies around the context is looked through. */
  override search(): void {
    const text = this.text();
    if (this.path().length > this.home().length) {
      this.show(this.home());
      this.text.set(text);
    }
    super.search();
  }

  isTooDeep({ Level }: Pick<PlaceRow, 'Level'>): boolean {
    return Number(Level) > this.lastLevel();
  }
}
