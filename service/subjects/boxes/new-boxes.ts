/*
 * Builds new boxes from request fields, and stores new contexts together with their first groups.
 * `addContext` checks the space, builds the box, adds it to `boxes` and then fills its groups from
 * those of the parent. `createBox` itself stores nothing, so its caller has to add the result.
 */
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import { groups } from '../groups/data';
import { membersByRole } from '../groups/membership';
import { newGroups } from '../groups/new-groups';
import type { Person } from '../people/data';
import { StoredBox, boxes } from './data';
import { hasSpace } from './quota';

type Fields = Readonly<Record<string, unknown>>;

export function createBox(
  fields: Fields,
  place: Pick<StoredBox, 'parentid' | 'cluster_id' | 'organization_id' | 'owner_id'>,
): StoredBox {
  // Without `cell_image` the icon repeats the image. Without either, both are empty texts.
  const image = String(fields.image ?? '');
  return {
    ...place,
    ...described(fields),
    id: newId(),
    image,
    icon: String(fields.cell_image ?? image),
    space: 0,
  };
}

/** Creates a context. It starts with the people of the box above, in the same roles. `creator` also administers it. */
export function addContext(parent: StoredBox, fields: Fields, creator?: Person): StoredBox {
  // Runs before anything is stored, so a refusal leaves no box without groups behind. `hasSpace`
  // asks for one more byte here, so a plan that is exactly full refuses too.
  checkSpace(hasSpace(parent));
  const { cluster_id, organization_id, owner_id } = parent;
  const context = createBox(fields, { parentid: parent.id, cluster_id, organization_id, owner_id });
  boxes.add(context);
  const people = membersByRole(parent.id);
  // The set lists a creator who already administers the parent only once: administrators 4 and 7
  // with creator 7 stay 4 and 7.
  const administrators = new Set([...people.administrators, ...(creator ? [creator.id] : [])]);
  groups.add(...newGroups(context.id, { ...people, administrators: [...administrators] }));
  return context;
}

export const described = (fields: Fields): Pick<StoredBox, 'name' | 'descr'> => ({
  name: required(fields.name, 'Inserisci un nome.', 'Enter a name.'),
  descr: String(fields.descr ?? ''),
});

export function checkSpace(isAvailable: boolean): void {
  if (!isAvailable) {
    refuse('Lo spazio del piano è esaurito.', "The plan's space is used up.", { error_code: 600 });
  }
}
