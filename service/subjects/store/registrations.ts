import type { CourseSubscription, Membership } from '../../../src/contract/store';
import { once } from '../../data/once';
import { firstEnrolments } from './first-data/enrolments';
import { firstMemberships } from './first-data/memberships';

/** An enrolment or a membership, with the box in which it was bought. */
export interface Registration<Entry extends CourseSubscription | Membership> {
  readonly boxId: number;
  readonly entry: Entry;
}

/** Newest first. No request changes enrolments or memberships. */
export const enrolments = once(firstEnrolments);

/** Oldest first. */
export const memberships = once(firstMemberships);
