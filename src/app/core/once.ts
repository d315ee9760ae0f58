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
 * Creates an item, and only one however often it is retried. `arrived` is called if the item turns out to exist after
 * the user has corrected its text for the next try: see `CreateOnce.run`.
 */
export type Create<Words, Made> = (words: Words, arrived?: () => void) => Promise<Made>;

type IsIt<Row> = (row: Row) => boolean | Promise<boolean>;

/**
 * Creates an item at the service, and never twice. The request may have succeeded although its answer got lost. So the
 * item is looked up before a try counts as failed, and before it is sent again.
 */
export class CreateOnce<Row extends Identified> {
  private newest?: Promise<number>;
  /** How to recognize the item of the last try, and whom to tell if it exists after all. */
  private last?: { readonly isIt: IsIt<Row>; readonly arrived?: () => void };

  /** The last try, unless it was refused. Another instance that gets this value continues from there. */
  doubt?: Doubt;

  /**
   * `list` returns the existing items of this kind, or at least the newest ones; with `since`, at least those with a
   * higher id. It is called at once, so that `run` need not wait for it.
   */
  constructor(private readonly list: (since?: number) => Promise<readonly Row[]>) {
    this.lookAhead();
  }

  /**
   * Fetches the newest id before the next try. Call it when another item was created, so that this one isn't mistaken
   * for the result of that try.
   */
  lookAhead(): void {
    this.newest = undefined;
    this.findNewest().catch(() => undefined);
  }

  /**
   * `what` describes the item: a try with an equal `what` counts as a retry, which may find the item of the last one.
   * `isIt` recognizes the item among those of the service. `send` gets a check to call between its steps; it throws
   * once the session has ended.
   *
   * Pass `arrived` if the next try, with another `what`, would be a correction of the same item. If the item turns out
   * to exist by then, that try sends nothing. It calls this `arrived` and returns the existing item, for the caller to
   * change.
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
        // The last try may have created a similar item. With a new `since`, that isn't mistaken for the next one.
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
 * For a service that only lists items similar to a given one. Corrected text may lead to another list, so the lists of
 * all tries are searched.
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
 * For items with a part that can't be changed later, which `fixed` returns. If the user corrects that part, another
 * item is created.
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

/** Deletes an item. A failure is ignored if the item is gone: the answer got lost, or another user was faster. */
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
