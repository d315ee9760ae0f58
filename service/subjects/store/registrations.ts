import type { CourseSubscription, Membership } from '../../../src/contract/store';
import { once } from '../../data/once';
import { firstEnrolments } from './first-data/enrolments';
import { firstMemberships } from './first-data/memberships';

/** What was bought in a box. */
export interface Registration<Entry extends CourseSubscription | Membership> {
  readonly boxId: number;
  readonly entry: Entry;
}

/** No request changes any of them. Newest first. */
export const enrolments = once(firstEnrolments);

/** Oldest first. */
export const memberships = once(firstMemberships);
