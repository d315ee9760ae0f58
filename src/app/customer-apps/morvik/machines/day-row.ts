import type { MorvikMachineDay, MorvikMachineJob, MorvikMachinesHours } from '../../../../contract/morvik';
import { updated } from '../../../session/with-defaults';

type OrderBlock = NonNullable<MorvikMachineDay['jobs']>[number];

/** Row of a machine's day: the heading of an order, a job that was done for it, or the total time of its jobs. */
export interface DayRow {
  readonly id: string;
  readonly order?: OrderBlock;
  readonly job?: MorvikMachineJob;
  readonly sums?: OrderBlock['data'];
}

export const rowsOf = ({ jobs = [] }: MorvikMachineDay = {}): DayRow[] =>
  jobs.flatMap((order, index) => [
    { id: `order ${index}`, order },
    ...order.data.data.map((job) => ({ id: job.id, job })),
    { id: `sums ${index}`, sums: order.data },
  ]);

export const jobsIn = ({ jobs = [] }: MorvikMachineDay): MorvikMachineJob[] =>
  jobs.flatMap(({ data }) => data.data);

/** Adds what only the list of all machines tells about the jobs of a machine's day, such as when they ended. */
export function withWholeJobs(
  day: MorvikMachineDay,
  { data = [] }: Partial<MorvikMachinesHours> = {},
): MorvikMachineDay {
  const known = new Map(data.flatMap((machine) => machine.data).map((job) => [job.id, job]));
  const whole = (job: MorvikMachineJob) => updated<MorvikMachineJob>(known.get(job.id) ?? job, job);
  return {
    ...day,
    jobs: day.jobs?.map((order) => ({
      ...order,
      data: { ...order.data, data: order.data.data.map(whole) },
    })),
  };
}
