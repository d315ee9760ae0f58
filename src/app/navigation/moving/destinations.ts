import { Signal, computed, inject, signal } from '@angular/core';

import type { ContextRow } from '../../../contract/boxes';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { StaleCheck } from '../../core/stale-check';
import { AnyBox, BoxLevels, ListedBox } from '../../stores/box-levels';
import { ScenarioSrv } from '../../stores/scenario-srv';
import { BoxWriting } from '../editor/box-writing';

const CONTEXTS_PER_PAGE = 30;
const SHORTEST_SEARCH = 1;
/** Deepest level of a box into which a context without subcontexts can be moved. An Oxel has level 0. */
const DEEPEST = 7;

/**
 * Boxes into which a context can be moved. The user starts at the box that contains it, and goes down, up or searches.
 */
export class Destinations extends BoxLevels {
  private readonly boxWriting = inject(BoxWriting);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly staleCheck = inject(StaleCheck);
  /** Path from the Oxel to the box that contains the context. */
  private readonly home = signal<readonly AnyBox[]>([]);

  readonly way = new Loading<true>();
  /** The deepest level of a box into which the context can be moved with all its content. */
  readonly lastLevel = computed(() => DEEPEST - Number(this.context().depth));
  readonly isHome = computed(() => sameId(this.box()?.id, this.home().at(-1)?.id));
  override readonly rows = computed<readonly ListedBox[]>(() => {
    const { id } = this.context();
    return this.contexts.items().filter((row) => row.id !== id && row.parentid !== id);
  });

  constructor(private readonly context: Signal<ContextRow>) {
    super(CONTEXTS_PER_PAGE, SHORTEST_SEARCH);
  }

  start(): void {
    void this.way.ask(async (abortSignal) => {
      const context = this.context();
      const path = await this.staleCheck.open(
        () => this.scenarioSrv.getObjRoots(context.id),
        () => this.boxWriting.isGone(context),
      );
      if (!abortSignal.aborted) {
        this.home.set(path.slice(0, -1));
        this.show(this.home());
      }
      return true;
    });
  }

  /**
   * Searches the displayed box. If it lies deeper than the box where the user started, the starting box is displayed
   * again and searched instead.
   */
  override search(): void {
    const text = this.text();
    if (this.path().length > this.home().length) {
      this.show(this.home());
      this.text.set(text);
    }
    super.search();
  }

  isTooDeep({ Level }: Pick<ListedBox, 'Level'>): boolean {
    return Number(Level) > this.lastLevel();
  }
}
