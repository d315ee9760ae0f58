/*
 * Turns stored boxes into the records that the client receives, each made for one reader. `common`
 * supplies the fields that the full record and both kinds of row share, including the rights of
 * the reader. Parents and ancestors come from the visible path, which skips contexts that the
 * reader doesn't belong to, whereas levels and depth count the real tree.
 */
import type { Box, BoxAncestor, ContextRow, OxelRow } from '../../../src/contract/boxes';
import { bit } from '../../requests/bit';
import { belongsTo, isCourseAdmin, mayEdit, mayWrite } from '../groups/membership';
import type { Person } from '../people/data';
import { clusters, organizations } from '../tenant/data';
import { appsOn, hasMorvik } from './apps';
import type { StoredBox } from './data';
import { oxelsOwnedBy, placesFor, resources } from './quota';
import { depthOf, oxelOf, pathTo } from './tree';

function common(box: StoredBox, reader: Person) {
  const { id, name, descr, image, icon, cluster_id, organization_id } = box;
  return {
    id,
    name,
    descr,
    image,
    icon,
    edit: bit(mayEdit(reader, box)),
    cluster_id,
    organization_id,
    isCourseAdmin: isCourseAdmin(reader, box),
    extra_apps: appsOn(box),
  };
}

export function boxRecord(box: StoredBox, reader: Person): Box {
  const { organization_id, owner_id } = box;
  const oxel = oxelOf(box);
  // Measures the Oxel alone, while the next line measures all Oxels of its owner for the `_global`
  // fields. The `allowed_members` of this quota is never below the limit of the whole plan, so the
  // record takes the limit of the single Oxel from `placesFor`.
  const { quota } = resources([oxel]);
  const { quota: global } = resources(oxelsOwnedBy(owner_id));
  return {
    ...common(box, reader),
    place_id: oxel.id,
    parentid: parentOf(box, reader)?.id ?? 0,
    place_image: oxel.icon,
    place_name: oxel.name,
    canWrite: mayWrite(reader, box),
    organization_title: organizations.all.find(({ id }) => id === organization_id)?.title,
    owner_id,
    morvikApp: hasMorvik(box),
    canEditApp5: mayEdit(reader, box),
    used_space: quota.used_space,
    allowed_space: quota.allowed_space_place,
    used_members: quota.used_members,
    allowed_members: placesFor(oxel),
    used_space_global: global.used_space,
    allowed_space_global: global.allowed_space,
    used_members_global: global.used_members,
    allowed_members_global: global.allowed_members,
    used_space_context: resources([box]).quota.used_space,
  };
}

/** Path from the Oxel to the box, without contexts that the reader doesn't belong to. */
const visiblePathTo = (box: StoredBox, reader: Person): StoredBox[] =>
  pathTo(box).filter((step) => !step.parentid || step === box || belongsTo(reader, step));

/**
 * The visible path ends with the box itself, so the step before it is the nearest one above that
 * the reader may see. If the path is Oxel, A, B and A is hidden, the parent of B is the Oxel. An
 * Oxel has no step above, so the result is `undefined`, and the records send 0 as the parent id.
 */
const parentOf = (box: StoredBox, reader: Person): StoredBox | undefined => visiblePathTo(box, reader).at(-2);

export const oxelRow = (box: StoredBox, reader: Person): OxelRow => ({
  ...common(box, reader),
  placetype: 'place',
  groupname: clusters.find(({ id }) => id === box.cluster_id)?.title ?? '',
});

export function contextRow(box: StoredBox, reader: Person): ContextRow {
  const parent = parentOf(box, reader);
  return {
    ...common(box, reader),
    placetype: 'context',
    parentid: parent?.id ?? 0,
    parentname: parent?.name ?? '',
    Level: levelOf(box),
    depth: depthOf(box),
  };
}

/**
 * Runs from the Oxel down to the box, which is the last entry itself.
 */
export const ancestors = (box: StoredBox, reader: Person): BoxAncestor[] =>
  visiblePathTo(box, reader).map((step) => ({
    id: step.id,
    name: step.name,
    icon: step.icon,
    image: step.image,
    edit: bit(mayEdit(reader, step)),
    placetype: step.parentid ? 'context' : 'place',
    isCourseAdmin: isCourseAdmin(reader, step),
    Level: levelOf(step),
  }));

/**
 * The Oxel is level "0" and a context directly in it "1". Hidden contexts count too, so the levels
 * in `ancestors` can have gaps.
 */
const levelOf = (box: StoredBox): string => String(pathTo(box).length - 1);
