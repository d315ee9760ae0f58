/*
 * Assembles the data that the service starts with. The Oxel rows are expanded once, when the
 * module loads, into boxes and groups, while each call of firstData puts a new object around them
 * and calls the sources of clusters, people, messages and orders again. Two results therefore
 * share their boxes and groups, but not the maps of uploads.
 */
import { bios } from './bios';
import { clusters, organizations } from './clusters';
import { teams } from './festival';
import { firstMessages } from './first-messages';
import { furtherGroups } from './further-groups';
import { furtherInvitations } from './further-invitations';
import { furtherOxels } from './further-oxels';
import { importFiles } from './import-files';
import type { Data } from './model';
import { orders, serviceProviders } from './orders';
import { boxesOf, groupsOf, invitationsTo } from './outline';
import { oxels } from './oxels';
import { people } from './people';
import { firstTemplates } from './task-templates';

const rows = [...oxels, ...furtherOxels];

// Nothing changes these in place, so that every reset can begin with the same ones.
const boxes = rows.flatMap(boxesOf);
const groups = [...rows.flatMap(groupsOf), ...furtherGroups(), ...teams()];
/**
 * Given the groups once, this yields a function that firstData calls each time and spreads into
 * its result.
 */
const messages = firstMessages(groups);

export function firstData(): Data {
  return {
    clusters: clusters(),
    organizations: organizations(),
    people: people(),
    boxes,
    groups,
    ...messages(),
    taskTemplates: firstTemplates(),
    invitations: [...rows.flatMap(invitationsTo), ...furtherInvitations()],
    importFiles,
    serviceProviders,
    orders: orders(),
    bios,
    passwordResetFor: 'bruno@vontrel.example',
    uploadedPictures: new Map(),
    storedObjects: new Map(),
    partedUploads: new Map(),
    // Above the ids of all that is here.
    lastId: 200_000,
  };
}
