import { isRefusal, unlessRefused } from '../session/failure-styles';
import { isAsWritten } from './merge-changes';
import type { Identified } from './merged';

/** A create request without a response. Its item may exist nevertheless. */
export interface Doubt<Values> {
  readonly values: Values;
  /**
   * The highest id before the request. If the item exists, its id is higher. Absent if the service has refused to list
   * the items: then nobody can tell later which of them are new.
   */
  readonly since?: number;
}

/**
 * A created item, and the values that it was created with. If an earlier attempt has created it after all, these are
 * the values of that attempt, and the caller has to correct them.
 */
export interface Created<Values, Item> {
  readonly record: Item;
  readonly values: Values;
}

/** Creates an item. After a lost response it can be called again without creating a second one. */
export type Create<Values, Item> = (values: Values) => Promise<Created<Values, Item>>;

/**
 * Creates an item, but never twice. If a request gets no response, the item may exist nevertheless. So it is looked up
 * before the failure is reported, and before the next request.
 */
export class CreateOnce<Values extends object, Row extends Identified> {
  /** The highest existing id, requested before it is needed. */
  private newest?: Promise<number | undefined>;

  /**
   * The last create request, until its result is known. Assign it to a new instance, for example after a reload, so that
   * the item isn't created twice.
   */
  doubt?: Doubt<Values>;

  constructor(
    /**
     * Loads the existing items, or at least the newest one. With `since`, it must include all items with a higher id.
     *
     * The constructor already loads this list, so that `run` needn't wait for it. Nothing is written yet by then: a list
     * that can only be searched for `values` returns `undefined`.
     */
    private readonly list: (since?: number, values?: Values) => Promise<readonly Row[] | undefined>,
    /** Whether `values` were written in an item. `rows` are all new ones. */
    private readonly isIt: (row: Row, values: Values, rows: readonly Row[]) => boolean | Promise<boolean> = (
      row,
      values,
    ) => isAsWritten(row, values),
  ) {
    this.lookAhead();
  }

  /**
   * Looks up the highest existing id again. Call it after an item was created in another way, for example in another
   * window, so that it isn't mistaken for the result of the next request.
   */
  lookAhead(): void {
    const newest = this.findNewest();
    this.newest = newest;
    newest.catch(() => {
      if (this.newest === newest) {
        this.newest = undefined;
      }
    });
  }

  /** Creates an item, unless an earlier call has already created it. `send` sends the request. */
  async run<Made>(values: Values, send: () => Promise<Made>): Promise<Created<Values, Row | Made>> {
    const earlier = await this.findDoubtful();
    if (earlier) {
      return this.settle(earlier);
    }
    if (this.doubt?.since === undefined || JSON.stringify(this.doubt.values) !== JSON.stringify(values)) {
      if (this.doubt) {
        // The previous call may still create a similar item. Look up the highest id again, so that this item isn't
        // mistaken for the new one.
        this.lookAhead();
      }
      // Fails if this lookup gets no response: the request would most likely get none either.
      this.doubt = { values, since: (await this.newest) ?? (await this.findNewest(values)) };
    }
    try {
      return this.settle({ record: await send(), values });
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        this.doubt = undefined;
        throw failure;
      }
      const found = await withinFiveSeconds(this.findDoubtful()).catch(() => undefined);
      if (!found) {
        throw failure;
      }
      return this.settle(found);
    }
  }

  private settle<Result>(result: Result): Result {
    this.doubt = undefined;
    this.newest = undefined;
    return result;
  }

  /** Returns the item of the last create request if that has arrived, although its response was lost. */
  async findDoubtful(): Promise<Created<Values, Row> | undefined> {
    const { values, since }: Partial<Doubt<Values>> = this.doubt ?? {};
    if (values === undefined || since === undefined) {
      return undefined;
    }
    const rows = ((await this.list(since, values)) ?? []).filter(({ id }) => Number(id) > since);
    for (const row of rows) {
      if (await this.isIt(row, values, rows)) {
        return { record: row, values };
      }
    }
    return undefined;
  }

  /** Returns `undefined` if the service refuses the list, as it may do as long as there is nothing to list. */
  private async findNewest(values?: Values): Promise<number | undefined> {
    const rows = await unlessRefused(this.list(undefined, values));
    return rows && Math.max(0, ...rows.map(({ id }) => Number(id)));
  }
}

/**
 * For items with a part that can't be changed later, which `fixed` returns. If an earlier attempt has created an item
 * with another such part after all, that one stays, and another one is created.
 */
export const createAnewFor =
  <Values, Item>(fixed: (values: Values) => unknown, create: Create<Values, Item>): Create<Values, Item> =>
  async (values) => {
    const created = await create(values);
    const [before, now] = [created.values, values].map((each) => JSON.stringify(fixed(each)));
    return before === now ? created : create(values);
  };

/**
 * Limits a lookup to five seconds, if the user can go on without its result. After a lost response, they have already
 * waited, and the next attempt looks again.
 */
export const withinFiveSeconds = <Found>(found: Promise<Found>): Promise<Found | undefined> =>
  Promise.race([found, new Promise<undefined>((done) => setTimeout(done, 5000))]);

/**
 * Revokes a permission. A failure is ignored if `isGone` confirms that nobody has it any more: the response got lost,
 * or another user had already revoked it. To delete an item, call `StaleCheck.delete`.
 */
export async function revokeOnce(
  remove: () => Promise<unknown>,
  isGone: () => Promise<boolean>,
): Promise<void> {
  try {
    await remove();
  } catch (failure) {
    if (!(await withinFiveSeconds(isGone()).catch(() => false))) {
      throw failure;
    }
  }
}
