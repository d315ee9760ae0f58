import { isRefusal } from '../session/failure-styles';
import { holdSession } from '../session/hold-session';
import type { Identified } from './merged';

/** Identifies the item of a create request, to find out later whether it exists. */
export interface Doubt {
  /** The item that was to be created, as JSON. */
  readonly what: string;
  /**
   * The highest id before the request. If the item exists, its id is higher. Absent if the service has refused to list
   * the items: then nobody can tell later which of them are new.
   */
  readonly since?: number;
}

/**
 * Creates an item. After a lost response it can be called again without creating a second one. `arrived` is called if a
 * later call, with corrected values, finds the item that this call has created after all.
 */
export type Create<Words, Made> = (words: Words, arrived?: () => void) => Promise<Made>;

type IsIt<Row> = (row: Row) => boolean | Promise<boolean>;

/**
 * Creates an item, but never twice. If a request gets no response, the item may exist nevertheless. So it is looked up
 * before the failure is reported, and before the request is repeated.
 */
export class CreateOnce<Row extends Identified> {
  private newest?: Promise<number | undefined>;
  /** Callbacks of the previous `run`, needed if its item exists although the request seemed to fail. */
  private last?: { readonly isIt: IsIt<Row>; readonly arrived?: () => void };

  /**
   * The last create request, unless the service refused it. Assign it to a new instance, for example after a reload, so
   * that the item isn't created twice.
   */
  doubt?: Doubt;

  /**
   * `list` loads the existing items, or at least the newest one. With `since`, it must include all items with a higher
   * id. It is called at once, so that `run` needn't wait for it.
   */
  constructor(private readonly list: (since?: number) => Promise<readonly Row[]>) {
    this.lookAhead();
  }

  /**
   * Looks up the highest existing id again. Call it after an item was created in another way, for example in another
   * window, so that it isn't mistaken for the result of the next request.
   */
  lookAhead(): void {
    this.newest = undefined;
    this.findNewest().catch(() => undefined);
  }

  /** Creates an item, unless the previous call has already created it. */
  async run<Made>(
    /** The item to create. If it equals the item of the previous call, this call is a retry. */
    item: unknown,
    /**
     * Sends the request. Between several requests it should call `checkSession`, which throws if the session has ended.
     */
    send: (checkSession: () => void) => Promise<Made>,
    /** Whether an existing item is the one that this call has tried to create. */
    isIt: IsIt<Row>,
    /**
     * Called if the response to this call was lost, and a later `run` with corrected values finds and returns the item
     * that this call has created. That item still has the old values, so the caller has to correct them.
     */
    arrived?: () => void,
  ): Promise<Made | Row> {
    const serialized = JSON.stringify(item);
    const checkSession = holdSession();
    if (this.doubt?.what !== serialized || this.doubt.since === undefined) {
      if (this.doubt) {
        const existing = this.last?.arrived && (await this.find(this.last.isIt));
        if (existing) {
          this.last!.arrived!();
          return existing;
        }
        // The previous call may have created a similar item after all. Look up the highest id again, so that this item
        // isn't mistaken for the new one.
        this.lookAhead();
      }
      // Fails if this lookup gets no response: the request would most likely get none either.
      this.doubt = { what: serialized, since: await this.findNewest() };
      this.last = { isIt, arrived };
    } else {
      const existing = await this.find(isIt);
      if (existing) {
        return existing;
      }
    }
    checkSession();
    try {
      const created = await send(checkSession);
      this.last = undefined;
      return created;
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        this.doubt = undefined;
        throw failure;
      }
      const existing = await withinFiveSeconds(this.find(isIt)).catch(() => undefined);
      if (!existing) {
        throw failure;
      }
      return existing;
    }
  }

  private async find(isIt: IsIt<Row>): Promise<Row | undefined> {
    const { since } = this.doubt!;
    if (since === undefined) {
      return undefined;
    }
    const rows = await this.list(since);
    for (const row of rows.filter(({ id }) => Number(id) > since)) {
      if (await isIt(row)) {
        return row;
      }
    }
    return undefined;
  }

  /** Returns `undefined` if the service refuses the list, as it may do as long as there is nothing to list. */
  private findNewest(): Promise<number | undefined> {
    const newest = (this.newest ??= this.list()
      .then((rows) => Math.max(0, ...rows.map(({ id }) => Number(id))))
      .catch((failure: unknown) => {
        if (this.newest === newest) {
          this.newest = undefined;
        }
        if (isRefusal(failure) && !failure.unanswered) {
          return undefined;
        }
        throw failure;
      }));
    return newest;
  }
}

/**
 * A `CreateOnce` for a service that can't list all items, but only those similar to a given one. Since the user may
 * correct the text between two attempts, it searches for items similar to any text that was sent.
 */
export class CreateOnceAmong<Item, Row extends Identified> extends CreateOnce<Row> {
  constructor(
    list: (item: Item) => Promise<readonly Row[]>,
    private readonly tried = new Map<string, Item>(),
  ) {
    super(async () => (await Promise.all([...tried.values()].map(list))).flat());
  }

  override run<Made>(
    item: Item,
    send: (checkSession: () => void) => Promise<Made>,
    isIt: IsIt<Row>,
    arrived?: () => void,
  ): Promise<Made | Row> {
    const serialized = JSON.stringify(item);
    if (!this.tried.has(serialized)) {
      this.tried.set(serialized, item);
      this.lookAhead();
    }
    return super.run(item, send, isIt, arrived);
  }
}

/**
 * Returns a function that creates items. `fixed` returns their fields that can't be changed later: if the user corrects
 * one of these after a failed attempt, another item is created. The first one stays if it exists after all.
 */
export function createAnewFor<Words, Made>(
  fixed: (words: Words) => unknown,
  begin: (words: Words) => Create<Words, Made>,
): Create<Words, Made> {
  let begun: { for: string; create: Create<Words, Made> } | undefined;
  return (words, arrived) => {
    const serialized = JSON.stringify(fixed(words) ?? '');
    if (begun?.for !== serialized) {
      begun = { for: serialized, create: begin(words) };
    }
    return begun.create(words, arrived);
  };
}

/**
 * Limits a lookup to five seconds. The user has already waited for the lost response, and the next attempt looks again.
 */
export const withinFiveSeconds = <Found>(found: Promise<Found>): Promise<Found | undefined> =>
  Promise.race([found, new Promise<undefined>((done) => setTimeout(done, 5000))]);

/**
 * Revokes a permission. A failure is ignored if `isGone` confirms that nobody has it any more: the response got lost, or
 * another user had already revoked it. To delete an item, call `Seen.delete`.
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
