import type { TaskTemplate } from '../../src/contract/tasks';

export const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

type Rhythm = Pick<TaskTemplate, 'repeats' | 'repeat_every' | 'start_on'>;

/** The first one after that time. It all begins one step after the day that the rhythm counts from. */
export function nextRun(rhythm: Rhythm, after: string): string {
  let count = 1;
  while (runAt(rhythm, count) <= after) {
    count += 1;
  }
  return runAt(rhythm, count);
}

/** At the hour of the start. Reckoned as if the wall clock were UTC, so that no change of the clocks moves it. */
function runAt({ repeats, repeat_every, start_on }: Rhythm, count: number): string {
  const run = new Date(`${start_on.replace(' ', 'T')}Z`);
  const steps = count * Number(repeat_every);
  const day = run.getUTCDate();
  switch (repeats) {
    case 'DAILY':
      run.setUTCDate(day + steps);
      break;
    case 'WEEKLY':
      run.setUTCDate(day + 7 * steps);
      break;
    case 'WEEKDAYS': {
      const days = (WEEKDAYS.indexOf(String(repeat_every)) - run.getUTCDay() + 7) % 7 || 7;
      run.setUTCDate(day + days + 7 * (count - 1));
      break;
    }
    case 'MONTHLY':
      run.setUTCMonth(run.getUTCMonth() + steps);
      // Of a shorter month the last day.
      if (run.getUTCDate() !== day) {
        run.setUTCDate(0);
      }
  }
  return run.toISOString().slice(0, 19).replace('T', ' ');
}
