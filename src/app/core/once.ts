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
 * Creates something at the service, and creates it once. That no answer came back does not mean that nothing came
 * of it: before it counts as failed, and before it is sent again, it is looked for.
 */
export class CreateOnce<Row extends Identified> {
  private newest?: Promise<number>;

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
   */
  async run<Made>(
    what: unknown,
    send: (checkSession: () => void) => Promise<Made>,
    isIt: (row: Row) => boolean | Promise<boolean>,
  ): Promise<Made | Row> {
    const told = JSON.stringify(what);
    const checkSession = holdSession();
    if (this.doubt?.what !== told) {
      if (this.doubt) {
        // What was sent before may have arrived, and look the same.
        this.lookAhead();
      }
      // Without the newest id nobody could tell what became of a lost answer: then it is better not sent.
      this.doubt = { what: told, since: await this.findNewest() };
    } else {
      const made = await this.find(isIt);
      if (made) {
        return made;
      }
    }
    checkSession();
    try {
      return await send(checkSession);
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        this.doubt = undefined;
        throw failure;
      }
      const made = await this.find(isIt).catch(() => undefined);
      if (!made) {
        throw failure;
      }
      return made;
    }
  }

  private async find(isIt: (row: Row) => boolean | Promise<boolean>): Promise<Row | undefined> {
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
    if (!(await isGone().catch(() => false))) {
      throw failure;
    }
  }
}
