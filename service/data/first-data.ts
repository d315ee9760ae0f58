import { clusters, organizations } from './clusters';
import { firstMessages } from './first-messages';
import { furtherGroups } from './further-groups';
import { furtherInvitations } from './further-invitations';
import { furtherOxels } from './further-oxels';
import type { Data } from './model';
import { boxesOf, groupsOf, invitationsTo } from './outline';
import { oxels } from './oxels';
import { people } from './people';
import { firstTemplates } from './task-templates';

const rows = [...oxels, ...furtherOxels];

// Nothing changes these in place, so that every reset can begin with the same ones.
const boxes = rows.flatMap(boxesOf);
const groups = [...rows.flatMap(groupsOf), ...furtherGroups()];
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
    importFiles: [],
    bios: [
      { oxelId: 1, uid: 'anna-ferri', user_oxel_title: 'Titolare', bio: 'Per i preventivi scrivete a me.' },
      { oxelId: 1, uid: 'bruno-marchetti', user_oxel_title: 'Capo officina', bio: 'Turni, macchine, ferie.' },
      { oxelId: 2, uid: 'anna-ferri', user_oxel_title: 'Padrona di casa', bio: 'Le chiavi sono dal vicino.' },
      {
        oxelId: 4,
        uid: 'anna-ferri',
        user_oxel_title: 'Soprano',
        bio: 'Seconda fila, vicino alla finestra.',
      },
      {
        oxelId: 10,
        uid: 'anna-ferri',
        user_oxel_title: 'Gregaria',
        bio: 'Ho sempre una camera d’aria di scorta.',
      },
    ],
    passwordResetFor: 'bruno@vontrel.example',
    uploadedPictures: new Map(),
    storedObjects: new Map(),
    partedUploads: new Map(),
    // Above the ids of all that is here.
    lastId: 200_000,
  };
}
