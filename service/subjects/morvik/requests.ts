import { hoursRequests } from './hours-requests';
import { jobRequests } from './job-requests';
import { listRequests } from './list-requests';
import { machineRequests } from './machine-requests';
import { orderRequests } from './order-requests';
import { pairRequests } from './pair-requests';
import { qualityRequests } from './quality-requests';
import { synchRequests } from './synch-requests';

/** All requests that the Morvik apps send to their own server. */
export const morvikRequests = [
  listRequests,
  jobRequests,
  hoursRequests,
  pairRequests,
  machineRequests,
  orderRequests,
  qualityRequests,
  synchRequests,
];
