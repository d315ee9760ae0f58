/*
 * Answers a fixed set of signed-in requests without looking at their parameters or bodies. Two
 * arrays of route keys are spread into one table of handlers, the first answering with an empty
 * array and the second with an empty object. One further handler builds its answer from the stored
 * sellers, keyed by their ids.
 */
import type { Requests } from '../../requests/serve';
import { sellers } from './data';
import { listedSeller } from './records';

/**
 * Each key gets its own handler, which returns a new `[]` per call, so changing one answer can't
 * affect the next.
 */
const lists = [
  'GET service-provider/:id/orders',
  'GET service-provider/:id/admins',
  'GET service-provider/:id/people',
  'GET service-provider/:id/transaction/list/invoices',
  'GET store/orders',
  'GET organization/:id/admins/type/:type',
  'GET settings/service-provider/:id/kestrano/teachers/:teacherId',
];

/**
 * Spread after `lists`, so a key that stood in both arrays would answer with `{}`.
 */
const records = [
  'GET service-provider/:id/permission',
  'GET service-provider/:id/terms-conditions',
  'POST service-provider/:id/terms-conditions',
  'PATCH service-provider/:id/terms-conditions',
  'PUT store/order/:id',
  'POST external/token',
  'PUT external/token',
  'GET external/token/:id',
  'GET settings/teacher/:teacherId/contract/:id',
  'POST settings/teacher/:teacherId/contract/:id',
  'PUT settings/teacher/:teacherId/contract/:id',
];

/** The client can send these requests, but doesn't show the answers yet: empty ones are enough. */
export const unshownRequests: Requests = {
  signedIn: {
    ...Object.fromEntries(lists.map((key) => [key, () => []])),
    ...Object.fromEntries(records.map((key) => [key, () => ({})])),

    'GET cluster/:shortname/service-providers': () =>
      Object.fromEntries(sellers.all.map((seller) => [seller.id, listedSeller(seller)])),
  },
};
