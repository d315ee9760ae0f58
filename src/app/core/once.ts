import { isRefusal } from '../session/failure-styles';
import { holdSession } from '../session/hold-session';
import type { Identified } from './merged';

/** A create request whose answer may have been lost, so that the item may exist or not. */
export interface Doubt {
  /** The item that was to be created, as JSON. */
  readonly what: string;
  /** The highest id before the request. If the item exists, its id is higher. */
  readonly since: number;
}

/**
 * Creates an item, but only one however often it is called after a lost answer. `arrived` is called if the item turns
 * out to exist after the user has corrected its text: see `CreateOnce.run`.
 */
export type Create<Words, Made> = (words: Words, arrived?: () => void) => Promise<Made>;

type IsIt<Row> = (row: Row) => boolean | Promise<boolean>;

/**
 * Creates an item at the service, but never twice. If a request fails without an answer, the item may exist
 * nevertheless. So it is looked up before the failure is reported, and before the request is repeated.
 */
export class CreateOnce<Row extends Identified> {
  private newest?: Promise<number>;
  /** How to recognize the item of the last try, and whom to tell if it exists after all. */
  private last?: { readonly isIt: IsIt<Row>; readonly arrived?: () => void };

  /**
   * The last try, unless the service refused it. Assign it to another instance to continue there, for example after a
   * reload.
   */
  doubt?: Doubt;

  /**
   * `list` returns the existing items of this kind, or at least the newest one. With `since`, it must include all items
   * with a higher id. It is called at once, so that `run` needn't wait for it.
   */
  constructor(private readonly list: (since?: number) => Promise<readonly Row[]>) {
    this.lookAhead();
  }

  /**
   * Looks up the highest existing id again. Call it after an item was created in another way, for example in another
   * window, so that it isn't mistaken for the result of the next try.
   */
  lookAhead(): void {
    this.newest = undefined;
    this.findNewest().catch(() => undefined);
  }

  /**
   * Creates an item with `send`, unless the last try has already created it. `what` describes the item: an equal `what`
   * marks a retry. `isIt` recognizes the item among those of the service. `send` receives a function to call between
   * its steps; it throws once the session has ended.
   *
   * Pass `arrived` if a next try with a different `what` would be a correction of the same item. If this item then
   * turns out to exist, the next try sends nothing: it calls `arrived` and returns the existing item, which the caller
   * has to change.
   */
  async run<Made>(
    what: unknown,
    send: (checkSession: () => void) => Promise<Made>,
    isIt: IsIt<Row>,
    arrived?: () => void,
  ): Promise<Made | Row> {
    const serialized = JSON.stringify(what);
    const checkSession = holdSession();
    if (this.doubt?.what !== serialized) {
      if (this.doubt) {
        const existing = this.last?.arrived && (await this.find(this.last.isIt));
        if (existing) {
          this.last!.arrived!();
          return existing;
        }
        // The last try may have created a similar item after all. Look up the highest id again, so that this item isn't
        // mistaken for the new one.
        this.lookAhead();
      }
      // Fails if the newest id is not available: without it, the item could not be found after a lost answer.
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
    const rows = await this.list(since);
    for (const row of rows.filter(({ id }) => Number(id) > since)) {
      if (await isIt(row)) {
        return row;
      }
    }
    return undefined;
  }

  private findNewest(): Promise<number> {
    const newest = (this.newest ??= this.list()
      .then((rows) => Math.max(0, ...rows.map(({ id }) => Number(id))))
      .catch((failure: unknown) => {
        if (this.newest === newest) {
          this.newest = undefined;
        }
        throw failure;
      }));
    return newest;
  }
}

/**
 * For a service that can't list all items, but only those similar to a given one. Since the user may correct the text
 * between two tries, it searches for items similar to any text that was tried.
 */
export class CreateOnceAmong<What, Row extends Identified> extends CreateOnce<Row> {
  constructor(
    list: (what: What) => Promise<readonly Row[]>,
    private readonly tried = new Map<string, What>(),
  ) {
    super(async () => (await Promise.all([...tried.values()].map(list))).flat());
  }

  override run<Made>(
    what: What,
    send: (checkSession: () => void) => Promise<Made>,
    isIt: IsIt<Row>,
    arrived?: () => void,
  ): Promise<Made | Row> {
    const serialized = JSON.stringify(what);
    if (!this.tried.has(serialized)) {
      this.tried.set(serialized, what);
      this.lookAhead();
    }
    return super.run(what, send, isIt, arrived);
  }
}

/**
 * For items of which a part can't be changed later; `fixed` returns that part. If the user corrects it after a failed
 * try, a new item is created.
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

/** Limits a lookup to five seconds. The user has already waited for the lost answer, and the next try looks again. */
const withinFiveSeconds = <Found>(found: Promise<Found>): Promise<Found | undefined> =>
  Promise.race([found, new Promise<undefined>((done) => setTimeout(done, 5000))]);

/**
 * Deletes an item. A failure is ignored if the item is gone: the answer got lost, or another user had already deleted
 * it.
 */
export async function deleteOnce(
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
