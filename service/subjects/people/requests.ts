/*
 * Answers the requests of signed-in users about people: who is around them, who is in a box, what
 * role or profile someone has, and what two people share. Lists for tables go through `listed`
 * with the common `rules`, which sort by full name and filter by id. A single person is looked up
 * with `personFor`, and the stored object it returns is also used for comparisons by identity.
 */
import { withLinks } from '../../plain-text';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { groupsOf, peopleIn, peopleOf, roleIn } from '../groups/membership';
import { oxelsOf, peopleAround } from './acquaintance';
import { Person, bios, personFor } from './data';
import { memberRecord } from './records';

/** People with whom the user shares Oxels, and their profiles. */
export const peopleRequests: Requests = {
  signedIn: {
    'GET people': ({ user, query }) => {
      const { rows, total } = listed(peopleAround(user), query, rules);
      return {
        members: rows.map((person) => ({ ...memberRecord(person, user), email: person.email })),
        total,
      };
    },

    'GET context/:id/people': ({ user, params, query }) => {
      const box = boxFor(user, params.id);
      const here = peopleOf([box.id]);
      // Needed twice below: as a possible list of its own, and to mark each person of the chosen
      // list, whichever it is, as active or not.
      const active = peopleIn(groupsOf(box.id).filter((group) => group.active));
      const invitable = () => peopleAround(user).filter((person) => !here.includes(person));
      // An invitation takes precedence over `active`, and without either everybody in the box is
      // listed. `invitable` is a function so that the search around the user only runs when it is
      // wanted.
      const wanted = query.forinvitation === 'yes' ? invitable() : query.active === 'true' ? active : here;
      const { rows, total } = listed(wanted, query, rules);
      return {
        members: rows.map((person) => memberRecord(person, user, box, active.includes(person))),
        total,
      };
    },

    'POST group/update get-oxelpeople': ({ user, fields }) => {
      // A limit that is missing, zero or not a number becomes `undefined`, and `slice` then
      // returns everybody. With '5' the first five remain.
      const found = peopleAround(user, personFor(fields.uid)).slice(0, Number(fields.limit) || undefined);
      return [found.map(acquaintance)];
    },

    'GET user/:id/role': ({ user, params, query }) => {
      const person = personFor(params.id);
      return { role: query.context ? Number(roleIn(person, boxFor(user, query.context))) : 0 };
    },

    'GET user/:uid': ({ params }) => {
      const { name, surname, email, image, uid } = personFor(params.uid);
      return { firstname: name, lastname: surname, email, image, uid };
    },

    'POST user/:uid': ({ user, params, fields }) => {
      // Compares the objects themselves, not their ids. The assignment below relies on `refuse`
      // not returning.
      if (personFor(params.uid) !== user) {
        refuse(
          'Puoi cambiare solo la tua immagine del profilo.',
          'You can only change your own profile picture.',
        );
      }
      // Changes the stored person directly. A request without `image` removes the picture.
      user.image = String(fields.image ?? '');
      const { id, uid, name, surname, email, image } = user;
      return [{ id, uid, name, surname, email, image }];
    },

    'GET user/public/profile/:uid': ({ params, query }) => {
      const { profile } = personFor(params.uid);
      // The links go into a copy, so the stored bio remains plain text.
      return query.anchor_link === 'true' ? { ...profile, bio: withLinks(profile.bio) } : profile;
    },

    'GET user/common-places/:uid': ({ user, params, language }) => {
      const person = personFor(params.uid);
      const shared = oxelsOf(user, person).map(({ id, name, icon }) => {
        const bio = bios.all.find(({ oxelId, uid }) => oxelId === id && uid === person.uid);
        return { id, name, icon, bio: bio && { user_oxel_title: bio.user_oxel_title } };
      });
      // Sent only if nothing is shared. Clients then get an object with a notice instead of an
      // array.
      const notice = { it: 'Non avete Oxel in comune.', en: 'You have no Oxels in common.' }[language];
      return shared.length > 0 ? shared : { notice };
    },

    'GET user/common-people/:uid': ({ user, params, language }) => {
      const shared = peopleAround(user, personFor(params.uid)).map(acquaintance);
      const notice = { it: 'Non avete persone in comune.', en: 'You have no people in common.' }[language];
      return shared.length > 0 ? shared : { notice };
    },
  },
};

const acquaintance = ({ uid, name, surname, image }: Person) => ({ uid, name, surname, image });

const rules = {
  columns: { name: ({ name, surname }: Person) => `${name} ${surname}` },
  filters: { idu: ({ id }: Person, wanted: string) => id === Number(wanted) },
};
