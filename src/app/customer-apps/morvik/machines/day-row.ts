import type { MorvikJob, MorvikMachineDay } from '../../../../contract/morvik';

type OrderBlock = NonNullable<MorvikMachineDay['jobs']>[number];

/** An order, one of the jobs that were done for it, or how long these took together. */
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
