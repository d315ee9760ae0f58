import type { Box } from '../../contract/boxes';
import type { AppRecord } from './app-record';

/** The open box: its data from the service, the Oxel that contains it, and whether the user owns it. */
export interface OpenBox extends Omit<Box, 'id' | 'place_id'> {
  /** Id of the box. `''` only at the root above all Oxels. */
  objid: number | '';
  /** Id of the Oxel that contains the box. For an Oxel its own id, and `''` at the root above all Oxels. */
  realPlaceId: number | '';
  /**
   * `place` for an Oxel, `context` for a context. `''` at the root above all Oxels, and in any box until its details
   * are loaded.
   */
  placetype: '' | 'place' | 'context';
  isOwner: boolean;
}

/** The fields of the open box that a second request loads, shortly after the others. */
export type BoxDetails = Pick<OpenBox, 'edit' | 'placetype' | 'icon' | 'place_image' | 'place_name'>;

/** Defaults for fields of a single box that are empty. Not for its quotas: a limit of 0 would look used up. */
export const boxDefaults = {
  parentid: 0,
  name: '',
  descr: '',
  image: '',
  icon: '',
  place_image: '',
  place_name: '',
  edit: '0',
  canWrite: false,
  isCourseAdmin: false,
  morvikApp: false,
  canEditApp5: false,
  extra_apps: [],
} satisfies Partial<Box>;

export const rootBox: OpenBox = {
  ...boxDefaults,
  objid: '',
  realPlaceId: '',
  placetype: '',
  cluster_id: 0,
  owner_id: 0,
  isOwner: false,
};

/**
 * Whether the user may create items in a box. This requires the right to edit the box, except for course
 * administrators.
 */
export function hasCreatePermission({
  edit,
  isCourseAdmin = false,
}: Partial<Pick<OpenBox, 'edit' | 'isCourseAdmin'>>): boolean {
  return edit === '1' || isCourseAdmin;
}

/** Whether the user may create items of an app in a box. Only some apps require the right to edit the box. */
export const mayCreate = (app: AppRecord, box: Partial<OpenBox>): boolean =>
  !app.needsCreatePermission || hasCreatePermission(box);
