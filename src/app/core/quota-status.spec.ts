/*
 * Checks how pairs of used and allowed figures turn into a status, and how the statuses of two
 * plans combine into one flag each for space and members.
 */
import { placeQuota, quotaStatus } from './quota-status';

// Two absent figures both count as 0, and 0 - 0 gives FULL. A single absent figure returns
// WITHIN_LIMIT before any subtraction, even if 0 is allowed.
it.each([
  { used: 999, allowed: 1000, status: 'WITHIN_LIMIT' },
  { used: 1000, allowed: 1000, status: 'FULL' },
  { used: 1001, allowed: 1000, status: 'EXCEED' },
  { used: '900', allowed: '1000', status: 'WITHIN_LIMIT' },
  { used: '1000', allowed: 1000, status: 'FULL' },
  { used: 3, allowed: undefined, status: 'WITHIN_LIMIT' },
  { used: undefined, allowed: 0, status: 'WITHIN_LIMIT' },
  { used: undefined, allowed: undefined, status: 'FULL' },
])('$used of $allowed is $status', ({ used, allowed, status }) => {
  expect(quotaStatus(used, allowed)).toBe(status);
});

it('a quota is exceeded if either the plan of the Oxel or that of its owner is full', () => {
  const { spaceQuotaExceeded, memberQuotaExceeded } = placeQuota({
    used_space: 5,
    allowed_space: 10,
    used_space_global: 50,
    allowed_space_global: 100,
    used_members: 3,
    allowed_members: 10,
    used_members_global: 10,
    allowed_members_global: 10,
  });
  expect([spaceQuotaExceeded, memberQuotaExceeded]).toEqual([false, true]);
});
