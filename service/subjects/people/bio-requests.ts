/*
 * Reads, writes and deletes the texts that people show to an Oxel, at most one per person and Oxel
 * through these requests. The list covers only Oxels that the asking user shares with the person.
 * The other requests name a box, which `whose` resolves to its Oxel, and `findBio` looks up the
 * row for it. Changes pass `checkMayChange` before they touch any row.
 */
import { withLinks } from '../../plain-text';
import { required } from '../../requests/fields';
import { pageOf } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { oxelOf } from '../boxes/tree';
import { mayEdit } from '../groups/membership';
import { oxelsOf } from './acquaintance';
import { StoredBio, bios, personFor } from './data';

const BIOS_PER_PAGE = 3;

/** Texts in which people introduce themselves to the others of an Oxel. */
export const bioRequests: Requests = {
  signedIn: {
    'GET oxel/bio/:uid': ({ user, params, query }) => {
      const person = personFor(params.uid);
      const visible = oxelsOf(user, person).map(({ id }) => id);
      const found = bios.all.filter(({ uid, oxelId }) => uid === person.uid && visible.includes(oxelId));
      const told = query.anchor_link === 'true' ? withLinks : (text: string) => text;
      // The query is spread last, so its own `per_page` replaces the default of 3. `total` below
      // still counts all the bios found, not just this page.
      const page = pageOf(found, { per_page: BIOS_PER_PAGE, ...query });
      return {
        data: page.map(({ oxelId, bio }) => ({ bio: { oxel_id: oxelId, bio: told(bio) } })),
        total: found.length,
      };
    },

    'GET oxel/bio/:box/:uid': (ask) => {
      const found = findBio(ask);
      return { data: found ? record(found) : false };
    },

    'POST oxel/bio/:box/:uid': write,
    'PUT oxel/bio/:box/:uid': write,

    'DELETE oxel/bio/:box/:uid': (ask) => {
      checkMayChange(ask);
      const found = findBio(ask);
      // Compares by identity, so if nothing was found, no row matches and the answer is `data:
      // false`.
      bios.remove((bio) => bio === found);
      const msg = { it: 'Bio eliminata.', en: 'Bio deleted.' }[ask.language];
      return found ? { msg } : { data: false };
    },
  },
};

/**
 * Serves both POST and PUT, so either one creates a missing bio or replaces the present one.
 */
function write(ask: SignedInAsk) {
  checkMayChange(ask);
  const { fields } = ask;
  // Read before any row is removed, so a refused title leaves the old bio in place. A missing text
  // is stored as an empty one.
  const texts = {
    user_oxel_title: required(fields.user_oxel_title, 'Inserisci un titolo.', 'Enter a title.'),
    bio: String(fields.bio ?? ''),
  };
  const before = findBio(ask);
  const bio = { ...whose(ask), ...texts };
  // The old row has to go first, or `findBio` would have two candidates for the same person and
  // Oxel.
  bios.remove((other) => other === before);
  bios.add(bio);
  return { data: record(bio) };
}

/** Oxel and person whose bio is requested. A request for a context means the bio of its Oxel. */
const whose = ({ user, params }: SignedInAsk) => ({
  oxelId: oxelOf(boxFor(user, params.box)).id,
  uid: personFor(params.uid).uid,
});

function findBio(ask: SignedInAsk): StoredBio | undefined {
  const { oxelId, uid } = whose(ask);
  return bios.all.find((bio) => bio.oxelId === oxelId && bio.uid === uid);
}

/**
 * People are changed in place, so comparing references is enough to recognise the user's own bio.
 * Anyone else needs the right to edit the requested box.
 */
function checkMayChange({ user, params }: SignedInAsk): void {
  if (personFor(params.uid) !== user && !mayEdit(user, boxFor(user, params.box))) {
    refuse('Puoi modificare solo la tua bio.', 'You can only edit your own bio.');
  }
}

const record = ({ bio, user_oxel_title }: StoredBio) => ({ bio, user_oxel_title });
