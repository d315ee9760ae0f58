import { OwnFailure, isRefusal, isRefused, isSessionOver, unlessRefused } from '../session/failure-styles';
import { isAsWritten } from './merge-changes';
import type { Identified } from './merged';

/** A create request without a response. Its item may exist nevertheless. */
export interface Doubt<Values> {
  readonly values: Values;
  /**
   * The highest id before the request. If the item exists, its id is higher. Absent if the service has refused to list
   * the items, as it may do while there are none.
   */
  readonly since?: number;
}

/**
 * A created item, and the values that it was created with. If an earlier attempt has created it after all, these are
 * the values of that attempt, and `Editing` corrects them.
 */
export interface Created<Values, Item> {
  readonly record: Item;
  readonly values: Values;
}

/**
 * Creates an item. After a lost response it can be called again without creating a second one. Each form needs a function of
 * its own, as soon as it opens: that looks up the existing items, so that it recognizes the new one.
 */
export type Create<Values, Item> = (values: Values) => Promise<Created<Values, Item>>;

export type HandedOn<Values, Item> = (values: Values) => Promise<Created<Values, Item> | undefined>;

/**
 * Lets several forms wait for one creation: a call during a running request sends nothing, and waits for the same response. Only
 * the last caller gets it. For the others, the promise resolves to `undefined`.
 */
export function handedOn<Values, Item>(create: Create<Values, Item>): HandedOn<Values, Item> {
  let running: Promise<Created<Values, Item>> | undefined;
  let last = 0;
  return async (values) => {
    const call = (last += 1);
    const request = (running ??= create(values).finally(() => (running = undefined)));
    await Promise.allSettled([request]);
    return call === last ? request : undefined;
  };
}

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
  /** Item of `doubt`, once it was found. */
  private found?: Created<Values, Row>;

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
    this.newest = this.findNewest().catch(() => undefined);
  }

  /**
   * Creates an item that can't be corrected, such as a message. If an earlier call has created another one, `settle` is
   * called with that, and returns the name that the user reads.
   */
  async runUncorrected<Made>(
    values: Values,
    send: () => Promise<Made>,
    settle: (arrived: Values) => string,
  ): Promise<Row | Made> {
    return uncorrected(await this.run(values, send), values, settle);
  }

  /** Creates an item, unless an earlier call has already created it. `send` sends the request. */
  async run<Made>(values: Values, send: () => Promise<Made>): Promise<Created<Values, Row | Made>> {
    try {
      const created = (await this.findDoubtful()) ?? (await this.create(values, send));
      this.newest = this.found = this.doubt = undefined;
      return created;
    } catch (failure) {
      if (isRefused(failure) && !isSessionOver(failure)) {
        this.newest = this.found = this.doubt = undefined;
      }
      throw failure;
    }
  }

  /**
   * Whether the last call without a response has created its item after all. If so, the next call creates nothing, and only
   * returns that item.
   */
  async hasArrived(): Promise<boolean> {
    return (await this.findDoubtful().catch(() => undefined)) !== undefined;
  }

  private async create<Made>(
    values: Values,
    send: () => Promise<Made>,
  ): Promise<Created<Values, Row | Made>> {
    if (!this.doubt || !isEqual(this.doubt.values, values)) {
      // A previous call in doubt may still create a similar item. Look up the highest id again, so that this item isn't
      // mistaken for the new one.
      const known = this.doubt ? undefined : await this.newest;
      // Fails if this lookup gets no response: the request would most likely get none either.
      this.doubt = { values, since: known ?? (await this.findNewest(values)) };
    }
    try {
      return { record: await send(), values };
    } catch (failure) {
      const found = isRefused(failure) ? undefined : await withinFiveSeconds(this.findDoubtful());
      if (!found) {
        throw failure;
      }
      return found;
    }
  }

  private async findDoubtful(): Promise<Created<Values, Row> | undefined> {
    const { doubt } = this;
    if (!doubt || this.found) {
      return this.found;
    }
    const record = await this.find(doubt).catch((failure) => {
      const isHidden = isRefusal(failure) && !failure.unanswered && !failure.isSessionOver;
      throw isHidden ? new OwnFailure('MISC.MAYBE_EARLIER') : failure;
    });
    // Another call may have returned the item meanwhile. Then nothing is in doubt any more.
    if (record && this.doubt === doubt) {
      this.found = { record, values: doubt.values };
    }
    return this.found;
  }

  private async find({ values, since }: Doubt<Values>): Promise<Row | undefined> {
    const listed = (await this.list(since ?? 0, values)) ?? [];
    const rows = listed.filter(({ id }) => Number(id) > (since ?? 0));
    const isIt = async (row: Row) => this.isIt(row, values, rows);
    for (const row of rows) {
      if (await isIt(row)) {
        if (since === undefined && !(await Promise.all(rows.map(isIt))).every(Boolean)) {
          // Others have created items as well since the service has refused to list any, perhaps this one.
          throw new OwnFailure('MISC.MAYBE_EARLIER');
        }
        return row;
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

/** Returns an item that can't be corrected, or tells the user that an earlier attempt has created another one. */
export function uncorrected<Values extends object, Item>(
  created: Created<Values, Item>,
  wanted: Values,
  settle: (arrived: Values) => string,
): Item {
  if (!isEqual(created.values, wanted)) {
    // The next call creates what is wanted now.
    throw new OwnFailure('MISC.ONLY_FIRST', settle(created.values));
  }
  return created.record;
}

const isEqual = (one: object, other: object): boolean => JSON.stringify(one) === JSON.stringify(other);

/**
 * Resolves to `undefined` if a lookup fails or takes more than five seconds, for users who can go on without its result.
 * After a lost response, they have already waited, and the next attempt looks again.
 */
export const withinFiveSeconds = <Found>(found: Promise<Found>): Promise<Found | undefined> =>
  Promise.race([found.catch(() => undefined), new Promise<undefined>((done) => setTimeout(done, 5000))]);

/**
 * Sends a request, for example to revoke a permission. A failure is ignored if `isDone` confirms what was wanted: the
 * response got lost, or another user had already done the same. To delete an item, call `StaleCheck.delete`.
 */
export async function doOnce(send: () => Promise<unknown>, isDone: () => Promise<boolean>): Promise<void> {
  try {
    await send();
  } catch (failure) {
    if (!(await withinFiveSeconds(isDone()))) {
      throw failure;
    }
  }
}
