import { Injectable, inject } from '@angular/core';

import type { MorvikOnOffPair } from '../../../../contract/morvik';
import { ChangeOnce } from '../../../core/change-once';
import { readTime } from '../../../core/dates';
import { isSame } from '../../../core/merge-changes';
import { MorvikEvents } from '../morvik-events';
import type { MorvikSrv, ValidatedPair } from '../morvik-srv';
import { OnOffGroup, keyOf } from './on-off-row';

/** Reloads the list that contains a pair. */
export type OnOffLookup = (morvik: MorvikSrv) => Promise<readonly OnOffGroup[]>;

/**
 * Whether a pair can be made into a job: it is complete and was not validated yet. Records may be missing while
 * somebody corrects the day.
 */
export const canBecomeJob = (pair: MorvikOnOffPair): pair is CompletePair =>
  !pair.on_off_validate && !!pair.on && !!pair.off && !!pair.onOff && pair.raw !== undefined;

type CompletePair = Required<MorvikOnOffPair>;

export const jobOf = ({ on, off, onOff, raw, extra }: CompletePair): ValidatedPair => ({
  start_time: on.start_time_raw,
  end_time: off.start_time_raw,
  order_key: off.order_key,
  station_id: off.station_id,
  station_name: off.station_name,
  user_id: off.user_id,
  user_name: off.user_name,
  operation_id: onOff.operation_on_off,
  operation_name: onOff.operation_map_title,
  checked: 1,
  duration: raw,
  type: 'user',
  jobIds: [on.id, off.id],
  extra: extra.map(({ extra_info_id, value }) => ({ id: extra_info_id, value })),
});

/**
 * Makes a job from a pair of records: the start ("on") and the end ("off") of an operator's work. A pair never becomes
 * two jobs, since its hours would then count twice.
 */
@Injectable({ providedIn: 'root' })
export class PairValidation {
  private readonly morvikEvents = inject(MorvikEvents);
  /**
   * Running validations by the key of their pair. A user who leaves the list and comes back may start the same one
   * again.
   */
  private readonly underWay = new Map<string, Promise<boolean>>();

  /** Resolves to `true` if the pair is a job now, and to `false` if it has changed since it was shown. */
  run(pair: CompletePair, from: MorvikSrv, lookUp: OnOffLookup): Promise<boolean> {
    const key = keyOf(pair);
    const now =
      this.underWay.get(key) ??
      this.validate(pair, from.copy(), lookUp).finally(() => this.underWay.delete(key));
    this.underWay.set(key, now);
    return now;
  }

  /**
   * Loads the pair again before sending anything: it may have been validated in another window, or by a request whose
   * response was lost. A pair that has changed is not sent, because nobody could correct it afterwards. The user has to
   * check it first.
   */
  private async validate(pair: CompletePair, morvik: MorvikSrv, lookUp: OnOffLookup): Promise<boolean> {
    const find = async () => {
      const groups = await lookUp(morvik);
      return groups.flatMap(({ data = [] }) => data).find((other) => keyOf(other) === keyOf(pair));
    };
    const now = await find();
    const isDone = now?.on_off_validate ?? false;
    const isUnchanged = now && canBecomeJob(now) && isSame(enteredIn(now), enteredIn(pair));
    if (!isDone && isUnchanged) {
      const change = new ChangeOnce({
        look: async () => (await find())?.on_off_validate,
        hasArrived: (isValidated) => isValidated,
      });
      await change.run(() => morvik.newJobInfo(jobOf(pair)), false);
    }
    this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
    return isDone || !!isUnchanged;
  }
}

/** What people have entered for a pair. The server may write the same values in another way in each response. */
function enteredIn(pair: CompletePair) {
  const { order_key, station_id, user_id, operation_id, extra, ...job } = jobOf(pair);
  const [start, end] = [job.start_time, job.end_time].map((time) => readTime(time).getTime() || time);
  const details = Object.fromEntries(extra.map(({ id, value }) => [id, value]));
  return { start, end, order_key, station_id, user_id, operation_id, details };
}
