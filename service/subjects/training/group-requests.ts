/*
 * Reads and changes which groups of a box are enabled for training. The registry of the box holds
 * this as a list of group ids, and a group is enabled if its id is in there. The requests that
 * read go through `settingsOf`, those that write through `askedGroup`, which looks for the group
 * only within the box asked for.
 */
import type { KmxGroupSetting } from '../../../src/contract/training';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor, editableBoxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import type { StoredGroup } from '../groups/data';
import { groupsOf } from '../groups/membership';
import { StoredRegistry, registries } from './data';

/** Which groups of a box take part in the training apps. */
export const groupSettingRequests: Requests = {
  signedIn: {
    'GET kmxdata/setting/groups/:boxId': ({ user, params }) =>
      settingsOf(boxFor(user, params.boxId)).filter(({ kmx_enabled }) => kmx_enabled),

    'GET kmxdata/:boxId/groups': ({ user, params }) => ({ groups: settingsOf(boxFor(user, params.boxId)) }),

    'POST kmxdata/setting/groups': (ask) => {
      const { registry, groupId } = askedGroup(ask);
      // Taking the id out first keeps it from being listed twice when a group is enabled again:
      // adding 5010 to [5010, 5011] gives [5011, 5010].
      registries.change(registry, {
        groupIds: [...registry.groupIds.filter((id) => id !== groupId), groupId],
      });
    },

    'DELETE kmxdata/setting/groups': (ask) => {
      const { registry, groupId } = askedGroup(ask);
      // Disabling a group that isn't enabled leaves the same ids and is no error.
      registries.change(registry, { groupIds: registry.groupIds.filter((id) => id !== groupId) });
    },
  },
};

function settingsOf(box: StoredBox): KmxGroupSetting[] {
  const { groupIds } = registryOf(box);
  // Starts from the groups of the box, so an id in the registry without such a group doesn't show
  // up.
  return groupsOf(box.id).map(({ id, name }) => ({ id, name, kmx_enabled: groupIds.includes(id) }));
}

function askedGroup({ user, query }: SignedInAsk): { registry: StoredRegistry; groupId: number } {
  const box = editableBoxFor(user, query.context_id);
  return { registry: registryOf(box), groupId: groupIn(box.id, query.group_id).id };
}

/**
 * Query values are text, hence `Number`. A missing id becomes NaN, which equals no id, and is
 * refused.
 */
export const groupIn = (boxId: number, wanted: unknown): StoredGroup =>
  groupsOf(boxId).find(({ id }) => id === Number(wanted)) ??
  refuse('Questo gruppo non esiste più.', 'This group no longer exists.');

/**
 * A box without a registry is refused for reading as well as for changes, since both pass through
 * here.
 */
const registryOf = ({ id, name }: StoredBox): StoredRegistry =>
  registries.all.find(({ boxId }) => boxId === id) ??
  refuse(`«${name}» non ha un archivio.`, `“${name}” has no registry.`);
