import { clusters, organizations } from './clusters';
import { firstMessages } from './first-messages';
import { furtherOxels } from './further-oxels';
import { MEMBERS, Data, StoredGroup } from './model';
import { boxesOf, groupsOf, invitationsTo } from './outline';
import { oxels } from './oxels';
import { people } from './people';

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
    invitations: rows.flatMap(invitationsTo),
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
    mailInvitations: [{ key1: 'demo', key2: 'invito', to_mail: 'ospite@vontrel.example', groupId: 12 }],
    passwordResetFor: 'bruno@vontrel.example',
    uploadedPictures: new Map(),
    storedFiles: new Map(),
    openUploads: new Map(),
    lastId: 100_000,
  };
}

function furtherGroups(): StoredGroup[] {
  const group = { boxId: 1, category: MEMBERS, active: true } as const;
  const pupils = [1, 2, 3, 14, 20, 22, 26, 28, 29];
  return [
    { ...group, id: 13, name: 'Ufficio tecnico', descr: 'Disegni e preventivi', members: [11, 19, 21] },
    { ...group, id: 14, name: 'Squadra montaggio', descr: 'Chi va dal cliente', members: [6, 16, 24] },
    { ...group, id: 15, name: 'Fiera 2019', descr: 'Non più in uso', members: [13, 15], active: false },
    { ...group, id: 16, boxId: 106, name: 'Classe', descr: 'Chi fa i compiti', members: pupils },
  ];
}
