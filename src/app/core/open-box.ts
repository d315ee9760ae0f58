import type { Box } from '../../contract/boxes';
import type { AppRecord } from './app-record';
import { quotaStatus } from './quota-status';

/** The box that is open: what the service says of it, where it stands, and who the user is in it. */
export interface OpenBox extends Omit<Box, 'id' | 'place_id'> {
  /** Empty at the user's own root, above all Oxels. */
  objid: number | '';
  /** The Oxel that the box belongs to. An Oxel's own id. */
  realPlaceId: number | '';
  /** Empty until the details of the box have come, and at the root: nothing may depend on it meanwhile. */
  placetype: '' | 'place' | 'context';
  isOwner: boolean;
}

/** What the service tells of a box in a second answer. */
export type BoxDetails = Pick<OpenBox, 'edit' | 'placetype' | 'icon' | 'place_image' | 'place_name'>;

/** Defaults for fields that the service may leave out. A plan without figures counts as full. */
export const blankBox: Box = {
  id: 0,
  place_id: 0,
  parentid: 0,
  name: '',
  descr: '',
  image: '',
  icon: '',
  place_image: '',
  place_name: '',
  edit: '0',
  canWrite: false,
  cluster_id: 0,
  owner_id: 0,
  isCourseAdmin: false,
  morvikApp: false,
  canEditApp5: false,
  used_space: 0,
  allowed_space: 0,
  used_members: 0,
  allowed_members: 0,
  used_space_global: 0,
  allowed_space_global: 0,
  used_members_global: 0,
  allowed_members_global: 0,
  used_space_context: 0,
  extra_apps: [],
};

export const rootBox: OpenBox = {
  ...blankBox,
  objid: '',
  realPlaceId: '',
  placetype: '',
  isOwner: false,
};

/** Nobody writes while more people belong to an Oxel than its plan has places for. */
export const mayWrite = ({ canWrite = false, used_members, allowed_members }: Partial<OpenBox>): boolean =>
  canWrite && quotaStatus(used_members, allowed_members) !== 'EXCEED';

/** What keeps the user from writing in a box, as far as that is known. Above all boxes one chooses where to write. */
export function noWriting(box: Partial<OpenBox>): 'GUEST' | 'CROWDED' | undefined {
  if (box.objid === '' || box.canWrite === undefined || mayWrite(box)) {
    return undefined;
  }
  return box.canWrite ? 'CROWDED' : 'GUEST';
}

/** Who gives courses in a box also creates in it, without the right to edit the box itself. */
export function hasCreatePermission({
  edit,
  isCourseAdmin = false,
}: Partial<Pick<OpenBox, 'edit' | 'isCourseAdmin'>>): boolean {
  return edit === '1' || isCourseAdmin;
}

/** Whoever may write in a box creates what messages bring there. All else takes the right to create. */
export const mayCreate = (app: AppRecord, box: Partial<OpenBox>): boolean =>
  app.needsCreatePermission ? hasCreatePermission(box) : !noWriting(box);
