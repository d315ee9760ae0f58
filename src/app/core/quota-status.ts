import type { BoxBase } from '../../contract/boxes';

export type QuotaStatus = 'EXCEED' | 'FULL' | 'WITHIN_LIMIT';

/** How full the plan of an Oxel is, and that of its owner for everything together. */
export interface PlaceQuota {
  spaceStatus: QuotaStatus;
  spaceStatusGlobal: QuotaStatus;
  memberStatus: QuotaStatus;
  memberStatusGlobal: QuotaStatus;
  /** One of both plans is used up: nothing more may be added. */
  spaceQuotaExceeded: boolean;
  memberQuotaExceeded: boolean;
}

type Figure = number | string | undefined;

/** The service may send figures as text, and "900" is more than "1000" as text. An absent one is 0. */
export function quotaStatus(used: Figure, allowed: Figure): QuotaStatus {
  const left = Number(allowed ?? 0) - Number(used ?? 0);
  return left < 0 ? 'EXCEED' : left === 0 ? 'FULL' : 'WITHIN_LIMIT';
}

export function placeQuota(box: Partial<BoxBase>): PlaceQuota {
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
