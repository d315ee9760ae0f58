/** Bytes and people: what is used, and what the plans allow. */
export interface QuotaResources {
  quota: {
    used_space: number;
    allowed_space: number;
    used_members: number;
    allowed_members: number;
    allowed_space_place: number;
    allowed_members_place: number;
  };
}
