import type { Loading } from '../../core/loading';
import type { Identified } from '../../core/merged';
import type { ListChoice } from '../../core/paged-list';
import { HeldChoice, HeldList } from './held-list';

/** One page, or all rows at once: then there are as many as `total` tells. */
interface Answer<Row> {
  readonly rows: readonly Row[];
  readonly total: number;
}

interface Part<Row> extends Answer<Row> {
  readonly page: number;
}

/**
 * For servers that send a page for some questions, and everything for others. What is here is ordered and divided here;
 * for what isn't, the server is asked.
 */
export class PartList<Row extends Identified> extends HeldList<Row> {
  /** `shown` is what `read` has handed back last, and `ask` has to lead there again. */
  constructor(
    loading: Loading<unknown>,
    private readonly shown: () => Part<Row> | undefined,
    private readonly ask: () => unknown,
    first?: Partial<HeldChoice<Row>>,
  ) {
    super(loading, () => shown()?.rows ?? [], first);
  }

  /** The page that is open, also of other rows than before. Where there are fewer pages it is the first one. */
  async read<Reply extends Answer<Row>>(
    request: (page: number, perPage: number) => Promise<Reply>,
  ): Promise<Reply & Part<Row>> {
    const { perPage } = this.choice();
    const page = this.wantedPage();
    const reply = await request(page, perPage);
    if (page === 1 || page <= Math.ceil(reply.total / perPage)) {
      return { ...reply, page };
    }
    // Unless the user has turned to another one meanwhile.
    this.wantedPage.update((wanted) => (wanted === page ? 1 : wanted));
    return { ...(isWhole(reply) ? reply : await request(1, perPage)), page: 1 };
  }

  protected override place(): Part<Row> | undefined {
    const shown = this.shown();
    return shown && !isWhole(shown) ? shown : undefined;
  }

  /** Another order is one of the rows that are here: it leads to no other page where the server has more. */
  override restart(changes: Partial<ListChoice>): void {
    const page = this.place() ? this.wantedPage() : 1;
    super.restart(changes);
    this.wantedPage.set(page);
  }

  override openPage(page: number): void {
    super.openPage(page);
    this.turn();
  }

  override resize(perPage: number): void {
    super.resize(perPage);
    this.turn();
  }

  private turn(): void {
    if (this.place()) {
      void this.ask();
    }
  }
}

const isWhole = ({ rows, total }: Answer<unknown>): boolean => rows.length >= total;
