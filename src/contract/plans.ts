/**
 * Used storage in bytes and number of members, with the limits of the plan. Fields ending in `_place` are the limits of
 * each single Oxel.
 */
export interface QuotaResources {
  quota: {
    used_space: number;
    allowed_space: number;
    used_members: number;
    allowed_members: number;
    allowed_space_place?: number;
    allowed_members_place?: number;
  };
}
