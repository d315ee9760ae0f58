import type { TaskTemplate } from '../../../src/contract/tasks';

export const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

type Rhythm = Pick<TaskTemplate, 'repeats' | 'repeat_every' | 'start_on'>;

/** All times up to `time` at which a recurring task is created. The first one is one interval after `start_on`. */
export function runsUntil(rhythm: Rhythm, time: string): string[] {
  const runs: string[] = [];
  for (let run = runAt(rhythm, 1); run <= time; run = runAt(rhythm, runs.length + 1)) {
    runs.push(run);
  }
  return runs;
}

export const nextRun = (rhythm: Rhythm, after: string): string =>
  runAt(rhythm, runsUntil(rhythm, after).length + 1);

/**
 * Time at which a recurring task is created for the `count`th time, always at the hour of `start_on`. Uses UTC, so that
 * daylight saving doesn't shift the hour.
 */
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
      // In a shorter month, use the last day.
      if (run.getUTCDate() !== day) {
        run.setUTCDate(0);
      }
  }
  return run.toISOString().slice(0, 19).replace('T', ' ');
}
