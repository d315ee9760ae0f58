import type { TaskTemplate } from '../../../src/contract/tasks';

export const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

type Rhythm = Pick<TaskTemplate, 'repeats' | 'repeat_every' | 'start_on'>;

/** All until that time. The first comes one step after the day that the rhythm counts from. */
export function runsUntil(rhythm: Rhythm, time: string): string[] {
  const runs: string[] = [];
  for (let run = runAt(rhythm, 1); run <= time; run = runAt(rhythm, runs.length + 1)) {
    runs.push(run);
  }
  return runs;
}

export const nextRun = (rhythm: Rhythm, after: string): string =>
  runAt(rhythm, runsUntil(rhythm, after).length + 1);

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
