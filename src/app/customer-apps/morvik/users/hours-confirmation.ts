import type { MorvikUserDay } from '../../../../contract/morvik';
import { holdSession } from '../../../session/hold-session';
import type { MorvikSrv } from '../morvik-srv';
import { sendOrLookUp } from '../send-or-look-up';

/** Required working time of an operator on a day, as confirmed by the user. */
export interface Confirmed {
  readonly required: string;
  /** How much less than `required` the operator has worked, in seconds. */
  readonly remaining: number;
}

/**
 * Confirms the required hours of a day and returns the updated day.
 *
 * The day is loaded first. If it differs from what the user has seen, nothing is sent: its hours may have been
 * corrected, or confirmed in another window or by a request whose response was lost.
 */
export async function confirmHours(
  morvik: MorvikSrv,
  uId: string,
  shown: MorvikUserDay,
  { required, remaining }: Confirmed,
): Promise<MorvikUserDay | undefined> {
  const checkSession = holdSession();
  const find = async () => {
    const { data = [] } = await morvik.getExtraUserHoursInfo(uId, shown.day, 'monthly');
    return data.find(({ day }) => day === shown.day);
  };
  const now = await find();
  checkSession();
  if (JSON.stringify(now) !== JSON.stringify(shown)) {
    return now;
  }
  const send = async () => {
    const reply = await morvik.validateRemainingDuration({
      user_id: uId,
      month_date: shown.day,
      validated_by: morvik.userId,
      worked_duration: shown.raw_duration,
      required_duration: required,
      remaining_duration: remaining,
    });
    return { ...shown, ...reply };
  };
  const look = async () => {
    const after = await find();
    return after?.remaining_duration ? after : undefined;
  };
  return sendOrLookUp(send, look, 2);
}
