/*
 * Turns a small text table into order objects whose dates are counted back from today. The rows
 * are parsed again on each call of `orders`, so callers get fresh objects and the ages stay the
 * same from day to day.
 */
import { dayAt } from '../../data/days';
import { lines } from '../../data/many';
import { idOf } from '../people/first-data/people';

export interface StoredOrder {
  readonly id: number;
  readonly customerId: number;
  readonly providerId: number;
  /** Box in which the order was placed. */
  readonly boxId: number;
  /**
   * Compared as text with a result of `wallClock` when recent orders are picked, so both have to
   * keep the same format.
   */
  readonly created_on: string;
  /** Pending, accepted or rejected. */
  readonly status: 'PEND' | 'ACPT' | 'RJCT';
}

/** Each line is an order: id, days ago, customer, provider, box and status. */
const rows = `
  5101 74 bruno 53 501 ACPT
  5102 41 anna 53 501 ACPT
  5103 38 sofia 51 2702 PEND
  5104 27 anna 53 502 ACPT
  5105 26 bruno 53 502 ACPT
  5106 24 jacopo 51 2701 ACPT
  5107 21 sofia 51 2701 ACPT
  5108 19 elena 52 501 ACPT
  5109 17 anna 53 2801 RJCT
  5110 15 emanuele 51 2702 ACPT
  5111 12 anna 53 2801 ACPT
  5112 9 bruno 51 2701 PEND
  5113 8 laura 52 501 RJCT
  5114 5 jacopo 51 2702 PEND
  5115 4 laura 52 502 PEND
  5116 3 anna 53 501 PEND
  5117 2 sofia 51 2702 PEND
  5118 1 bruno 53 501 PEND
`;

export const orders = (): StoredOrder[] =>
  lines(rows).map((row) => {
    // Fields are told apart by position and single spaces: a double space would shift all later
    // ones.
    const [id, daysAgo, customer, providerId, boxId, status] = row.split(' ');
    return {
      id: Number(id),
      customerId: idOf(customer),
      providerId: Number(providerId),
      boxId: Number(boxId),
      created_on: dayAt(`-${daysAgo}`, '10:30'),
      status: status as StoredOrder['status'],
    };
  });
