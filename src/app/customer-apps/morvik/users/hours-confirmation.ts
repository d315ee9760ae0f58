import type { MorvikUserDay } from '../../../../contract/morvik';
import { ChangeOnce } from '../../../core/change-once';
import { isSame } from '../../../core/merge-changes';
import type { MorvikSrv } from '../morvik-srv';
import { TypedTime, isSameTime, requiredOn, writtenLike } from './required-hours';

/** Required working time of an operator on a day, as confirmed by the user. */
export interface Confirmed {
  readonly required: TypedTime;
  /** How much less than `required` the operator has worked, in seconds. */
  readonly remaining: number;
}

export interface Confirmation {
  /** The latest state of the day. `undefined` if the operator has no longer worked on it. */
  readonly day?: MorvikUserDay;
  /** Whether the hours are confirmed as the user wanted. */
  readonly isDone: boolean;
}

/** Working time that counts on a day, in seconds. */
export const workedOn = ({ raw_duration, raw_duration_overlapped }: MorvikUserDay): number =>
  raw_duration_overlapped ?? raw_duration;

/**
 * What people have entered for a day. They enter minutes, so seconds don't count: the server may calculate them anew for
 * each response.
 */
const enteredOn = (day: MorvikUserDay) => {
  const { hours, minutes } = requiredOn(day);
  const worked = Math.floor(workedOn(day) / 60);
  return { hours: Number(hours), minutes: Number(minutes), worked, isConfirmed: !!day.remaining_duration };
};

/**
 * Confirms the required hours of a day.
 *
 * The day is loaded first. If it differs from what the user has seen, nothing is sent: its hours may have been
 * corrected, or confirmed in another window or by a request whose response was lost.
 */
export async function confirmHours(
  morvik: MorvikSrv,
  uId: string,
  shown: MorvikUserDay,
  { required, remaining }: Confirmed,
): Promise<Confirmation> {
  const find = async () => {
    const { data = [] } = await morvik.getExtraUserHoursInfo(uId, shown.day, 'monthly');
    return data.find(({ day }) => day === shown.day);
  };
  let day = await find();
  if (day && isSame(enteredOn(day), enteredOn(shown))) {
    const hasArrived = (now?: MorvikUserDay) => !!now?.remaining_duration;
    const reply = await new ChangeOnce({ look: find, hasArrived }).run(
      () =>
        morvik.validateRemainingDuration({
          user_id: uId,
          month_date: shown.day,
          validated_by: morvik.userId,
          worked_duration: shown.raw_duration,
          required_duration: writtenLike(shown, required),
          remaining_duration: remaining,
        }),
      day,
    );
    if (reply) {
      return { day: { ...shown, ...reply }, isDone: true };
    }
    day = await find();
  }
  return { day, isDone: !!day?.remaining_duration && isSameTime(requiredOn(day), required) };
}
