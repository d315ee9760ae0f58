import { OwnFailure, isRefusal, isRefused, unlessRefused } from '../session/failure-styles';
import type { TextKey } from '../startup/translations';
import { withinFiveSeconds } from './once';

interface Traces<State> {
  /** Loads what the request changes. */
  readonly look: () => Promise<State>;
  /** Whether the request has arrived, judging by the states after and before it. `undefined` if they don't tell. */
  readonly hasArrived: (now: State, before: State) => boolean | undefined;
  /** Text for the user if nobody knows whether the request has arrived. Default: that the next attempt finds out. */
  readonly inDoubt?: TextKey;
}

/**
 * Sends a change that would be made twice if it were sent twice, such as an import. So only the user repeats it. After a
 * lost response, `look` finds out whether the change was made: right away, and again before the user's next attempt.
 */
export class ChangeOnce<State> {
  /** What `look` has found before the last request, if its response got lost. */
  private doubt?: { readonly before?: State };

  constructor(private readonly traces: Traces<State>) {}

  /**
   * Resolves to `undefined` if the change was made, but the response got lost. `known` is what `look` would find, if the
   * caller has just loaded it.
   */
  async run<Reply>(send: () => Promise<Reply>, known?: State): Promise<Reply | undefined> {
    const before = known ?? (await this.find().catch((failure) => this.fail(failure)));
    if (this.doubt && this.compare(before, this.doubt.before)) {
      this.doubt = undefined;
      return undefined;
    }
    try {
      const reply = await send();
      this.doubt = undefined;
      return reply;
    } catch (failure) {
      if (isRefused(failure)) {
        throw failure;
      }
      this.doubt = { before };
      const now = await withinFiveSeconds(this.find());
      const hasArrived = this.compare(now, before);
      if (hasArrived === undefined) {
        this.fail(failure);
      }
      if (!hasArrived) {
        throw failure;
      }
      this.doubt = undefined;
      return undefined;
    }
  }

  /** Throws the failure of a lost request. After a change that may have been made, tells the user about that instead. */
  private fail(failure: unknown): never {
    const { inDoubt = 'MISC.CHANGE_IN_DOUBT' } = this.traces;
    throw this.doubt && isRefusal(failure) ? new OwnFailure(inDoubt, undefined, true) : failure;
  }

  /** Somebody who may make the change needn't be allowed to look. */
  private find(): Promise<State | undefined> {
    return unlessRefused(this.traces.look());
  }

  private compare(now?: State, before?: State): boolean | undefined {
    return now === undefined || before === undefined ? undefined : this.traces.hasArrived(now, before);
  }
}
