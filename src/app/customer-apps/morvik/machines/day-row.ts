import type { MorvikJob, MorvikMachineDay } from '../../../../contract/morvik';

type OrderBlock = NonNullable<MorvikMachineDay['jobs']>[number];

/** Row of a machine's day: the heading of an order, a job that was done for it, or the total time of its jobs. */
export interface DayRow {
  readonly id: string;
  readonly order?: OrderBlock;
  readonly job?: MorvikJob;
  readonly sums?: OrderBlock['data'];
}

export const rowsOf = ({ jobs = [] }: MorvikMachineDay = {}): DayRow[] =>
  jobs.flatMap((order, index) => [
    { id: `order ${index}`, order },
    ...order.data.data.map((job) => ({ id: job.id, job })),
    { id: `sums ${index}`, sums: order.data },
  ]);

export const jobsIn = ({ jobs = [] }: MorvikMachineDay): MorvikJob[] => jobs.flatMap(({ data }) => data.data);
