import type { Loading } from '../../core/loading';
import type { Identified } from '../../core/merged';
import type { ListChoice } from '../../core/paged-list';
import { HeldChoice, HeldList } from './held-list';

/** A response with a single page, or with all rows. In the latter case `total` is the number of `rows`. */
interface PageResponse<Row> {
  readonly rows: readonly Row[];
  readonly total: number;
}

interface NumberedPage<Row> extends PageResponse<Row> {
  readonly page: number;
}

/**
 * List for servers that return a page for some requests, and all rows for others. If all rows are loaded, the client
 * divides them into pages. Otherwise it requests each page from the server.
 */
export class PartList<Row extends Identified> extends HeldList<Row> {
  /**
   * `shown` returns the last page that was loaded by `read()`. `ask` is called when the user opens another page, and
   * has to call `read()` again.
   */
  constructor(
    loading: Loading<unknown>,
    private readonly shown: () => NumberedPage<Row> | undefined,
    private readonly ask: () => unknown,
    first?: Partial<HeldChoice<Row>>,
  ) {
    super(loading, () => shown()?.rows ?? [], first);
  }

  /** Requests the open page, or the first one if the list has become shorter and the open page no longer exists. */
  async read<Reply extends PageResponse<Row>>(
    request: (page: number, perPage: number) => Promise<Reply>,
  ): Promise<Reply & NumberedPage<Row>> {
    const { perPage } = this.choice();
    const page = this.wantedPage();
    const reply = await request(page, perPage);
    if (page === 1 || page <= Math.ceil(reply.total / perPage)) {
      return { ...reply, page };
    }
    // Return to the first page, unless the user has opened yet another one during the request.
    this.wantedPage.update((wanted) => (wanted === page ? 1 : wanted));
    return { ...(isWhole(reply) ? reply : await request(1, perPage)), page: 1 };
  }

  protected override place(): NumberedPage<Row> | undefined {
    const shown = this.shown();
    return shown && !isWhole(shown) ? shown : undefined;
  }

  /**
   * Sorts the loaded rows. If these are only one page of the list, that page stays open; otherwise the first page
   * opens.
   */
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

const isWhole = ({ rows, total }: PageResponse<unknown>): boolean => rows.length >= total;
