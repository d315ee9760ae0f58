/*
 * Reads, writes and deletes the entries of `data.bios`, each of which is identified by an Oxel and
 * a person. The list by person is limited to Oxels that `oxelsOf` gives for the viewer and that
 * person. The other URLs name a box and lead through `whose` to a single bio. Writing and deleting
 * pass `checkMayChange` before they touch the data.
 */
import { oxelsOf } from '../data/acquaintance';
import { data } from '../data/current';
import { mayEdit } from '../data/membership';
import type { StoredBio } from '../data/model';
import { oxelOf } from '../data/tree';
import type { Family, SignedInAsk } from '../family';
import { pageOf } from '../lists';
import { withLinks } from '../plain-text';
import { boxFor, personFor, required } from '../reach';
import { refuse } from '../refusal';

const BIOS_PER_PAGE = 3;

/** How people present themselves in an Oxel. */
export const oxelBios: Family = {
  signedIn: {
    'GET oxel/bio/:uid': ({ user, params, query }) => {
      const person = personFor(params.uid);
      const visible = oxelsOf(user, person).map(({ id }) => id);
      const found = data.bios.filter(({ uid, oxelId }) => uid === person.uid && visible.includes(oxelId));
      const told = query.anchor_link === 'true' ? withLinks : (text: string) => text;
      // `found` stays whole, so that `total` counts the bios of all pages and not just of this
      // one.
      const page = pageOf(found, { page_number: query.page, per_page: query.per_page ?? BIOS_PER_PAGE });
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
      // If there was no bio, this keeps every entry, and the answer is `data: false` instead of an
      // error.
      data.bios = data.bios.filter((bio) => bio !== found);
      const msg = { it: 'Presentazione eliminata.', en: 'Bio deleted.' }[ask.language];
      return found ? { msg } : { data: false };
    },
  },
};

/**
 * Serves POST and PUT alike: it replaces the bio if there is one and adds it otherwise. The title
 * is checked before anything is stored.
 */
function write(ask: SignedInAsk) {
  checkMayChange(ask);
  const { fields } = ask;
  const texts = {
    user_oxel_title: required(fields.user_oxel_title, 'Scrivi un titolo.', 'Enter a title.'),
    bio: String(fields.bio ?? ''),
  };
  const before = findBio(ask);
  const bio = { ...whose(ask), ...texts };
  data.bios = [...data.bios.filter((other) => other !== before), bio];
  return { data: record(bio) };
}

/** Asked from a context, the bio of its Oxel is meant. */
const whose = ({ user, params }: SignedInAsk) => ({
  oxelId: oxelOf(boxFor(user, params.box)).id,
  uid: personFor(params.uid).uid,
});

function findBio(ask: SignedInAsk): StoredBio | undefined {
  const { oxelId, uid } = whose(ask);
  return data.bios.find((bio) => bio.oxelId === oxelId && bio.uid === uid);
}

function checkMayChange({ user, params }: SignedInAsk): void {
  // Compares the person objects themselves, not their ids. The right to edit the box matters only
  // for someone else's bio.
  if (personFor(params.uid) !== user && !mayEdit(user, boxFor(user, params.box))) {
    refuse('Puoi cambiare solo la tua presentazione.', 'You can only change your own bio.');
  }
}

const record = ({ bio, user_oxel_title }: StoredBio) => ({ bio, user_oxel_title });
