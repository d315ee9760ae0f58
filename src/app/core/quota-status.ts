import type { Box } from '../../contract/boxes';

export type QuotaStatus = 'EXCEED' | 'FULL' | 'WITHIN_LIMIT';

/**
 * Whether an Oxel has reached the limits of its plan for storage space and members. Fields with `Global` are about the
 * plan of its owner, which covers all their Oxels together.
 */
export interface PlaceQuota {
  spaceStatus: QuotaStatus;
  spaceStatusGlobal: QuotaStatus;
  memberStatus: QuotaStatus;
  memberStatusGlobal: QuotaStatus;
  /** Whether the plan of the Oxel or that of its owner has reached its storage limit, even if it doesn't exceed it. */
  spaceQuotaExceeded: boolean;
  memberQuotaExceeded: boolean;
}

type Figure = number | string | undefined;

/**
 * Compares what is used with what is allowed. The service may send either number as text. A plan with only one of them
 * isn't used up, but one without any figures is.
 */
export function quotaStatus(used: Figure, allowed: Figure): QuotaStatus {
  if ((used === undefined) !== (allowed === undefined)) {
    return 'WITHIN_LIMIT';
  }
  const available = Number(allowed ?? 0) - Number(used ?? 0);
  return available < 0 ? 'EXCEED' : available === 0 ? 'FULL' : 'WITHIN_LIMIT';
}

export function placeQuota(box: Partial<Box>): PlaceQuota {
  const spaceStatus = quotaStatus(box.used_space, box.allowed_space);
  const spaceStatusGlobal = quotaStatus(box.used_space_global, box.allowed_space_global);
  const memberStatus = quotaStatus(box.used_members, box.allowed_members);
  const memberStatusGlobal = quotaStatus(box.used_members_global, box.allowed_members_global);
  return {
    spaceStatus,
    spaceStatusGlobal,
    memberStatus,
    memberStatusGlobal,
    spaceQuotaExceeded: isReached(spaceStatus, spaceStatusGlobal),
    memberQuotaExceeded: isReached(memberStatus, memberStatusGlobal),
  };
}

function isReached(...plans: QuotaStatus[]): boolean {
  return plans.some((status) => status !== 'WITHIN_LIMIT');
}
