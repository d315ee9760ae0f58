import { isRefusal } from '../session/failure-styles';
import { holdSession } from '../session/hold-session';
import type { Identified } from './merged';

/** A try of which nobody knows how it ended. */
export interface Doubt {
  /** What was to be created. */
  readonly what: string;
  /** The highest id from before: what was created has a higher one. */
  readonly since: number;
}

/**
 * Creates a thing, once however often it is tried. `arrived` is called by the next try when this one, whose words have been
 * corrected meanwhile, turns out to have worked: see `CreateOnce.run`.
 */
export type Create<Words, Made> = (words: Words, arrived?: () => void) => Promise<Made>;

type IsIt<Row> = (row: Row) => boolean | Promise<boolean>;

/**
 * Creates something at the service, and creates it once. That no answer came back does not mean that nothing came
 * of it: before it counts as failed, and before it is sent again, it is looked for.
 */
export class CreateOnce<Row extends Identified> {
  private newest?: Promise<number>;
  /** Recognizes what came of the last try, and is told of it. */
  private last?: { readonly isIt: IsIt<Row>; readonly arrived?: () => void };

  /** Of the last try. Another instance can go on with it. */
  doubt?: Doubt;

  /**
   * `list` hands back what is there of its kind, or at least the newest; with `since` at least what came after that
   * id. It is asked at once, so that sending need not wait for it.
   */
  constructor(private readonly list: (since?: number) => Promise<readonly Row[]>) {
    this.lookAhead();
  }

  /** Looks up the newest id: anew when something was created since, which is not what is still to come. */
  lookAhead(): void {
    this.newest = undefined;
    this.findNewest().catch(() => undefined);
  }

  /**
   * `what` is compared with the last try: only the same thing may have been created by that. `isIt` recognizes it among
   * what the service has. `send` is handed a check that throws once the session has ended, for use between its steps.
   *
   * With `arrived`, the next try is for the same thing in corrected words. When this one turns out to have worked after
   * all, that one sends nothing: it calls `arrived`, and hands back what is there, to be changed.
   */
  async run<Made>(
    what: unknown,
    send: (checkSession: () => void) => Promise<Made>,
    isIt: IsIt<Row>,
    arrived?: () => void,
  ): Promise<Made | Row> {
    const told = JSON.stringify(what);
    const checkSession = holdSession();
    if (this.doubt?.what !== told) {
      if (this.doubt) {
        const made = this.last?.arrived && (await this.find(this.last.isIt));
        if (made) {
          this.last!.arrived!();
          return made;
        }
        // What was sent before may have arrived, and look the same.
        this.lookAhead();
      }
      // Without the newest id nobody could tell what became of a lost answer: then it is better not sent.
      this.doubt = { what: told, since: await this.findNewest() };
      this.last = { isIt, arrived };
    } else {
      const made = await this.find(isIt);
      if (made) {
        return made;
      }
    }
    checkSession();
    try {
      const made = await send(checkSession);
      this.last = undefined;
      return made;
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        this.doubt = undefined;
        throw failure;
      }
      const made = await soon(this.find(isIt)).catch(() => undefined);
      if (!made) {
        throw failure;
      }
      return made;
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

/** For a service that lists only what is like a given thing: corrected words may lead to another list. */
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
    const told = JSON.stringify(what);
    if (!this.tried.has(told)) {
      this.tried.set(told, what);
      this.lookAhead();
    }
    return super.run(what, send, isIt, arrived);
  }
}

/**
 * For things of which a part can't be changed once they are there, told by `fixed`. Whoever corrects that wants another
 * thing.
 */
export function createAnewFor<Words, Made>(
  fixed: (words: Words) => unknown,
  begin: (words: Words) => Create<Words, Made>,
): Create<Words, Made> {
  let begun: { for: string; create: Create<Words, Made> } | undefined;
  return (words, arrived) => {
    const told = JSON.stringify(fixed(words) ?? '');
    if (begun?.for !== told) {
      begun = { for: told, create: begin(words) };
    }
    return begun.create(words, arrived);
  };
}

/** What came of a lost answer is not looked for as long as the answer was waited for: the next try looks, too. */
const soon = <Found>(found: Promise<Found>): Promise<Found | undefined> =>
  Promise.race([found, new Promise<undefined>((done) => setTimeout(done, 5000))]);

/**
 * Deletes something. However that ends, it is done when the thing is gone: its answer may have got lost, or
 * somebody else was quicker.
 */
export async function deleteOnce(
  remove: () => Promise<unknown>,
  isGone: () => Promise<boolean>,
): Promise<void> {
  try {
    await remove();
  } catch (failure) {
    if (!(await soon(isGone()).catch(() => false))) {
      throw failure;
    }
  }
}
