/*
 * Signs people in and out and registers the devices that messages are pushed to. Login by password
 * and login by single sign-on both end in `sessionUser`, which registers the device, starts the
 * session and returns its token together with the person's details. Logging out forgets the device
 * and ends the session of the token in use.
 */
import type { SessionUser } from '../../src/contract/session';
import { channelOf } from '../announcements';
import { data } from '../data/current';
import type { Person } from '../data/model';
import type { Ask, Family } from '../family';
import { forgetDevice, registerDevice } from '../push/devices';
import { personWithPassword } from '../reach';
import { refuse } from '../refusal';
import { endSession, startSession } from '../sessions';
import { signedOnPerson } from '../sign-on';
import { identityOf } from '../storage/identity-pool';

export const session: Family = {
  open: {
    'POST login-mobile': ({ fields }) =>
      sessionUser(personWithPassword(fields.username, fields.password), fields),

    /** With single sign-on the browser is known already. */
    'POST login': ({ fields }) => {
      // The `uid` sent along must belong to the person found for the token. An unknown token and a
      // mismatch get the same refusal.
      const person = signedOnPerson(String(fields.myToken));
      return person && person.uid === fields.uid
        ? sessionUser(person, fields)
        : refuse('Accedi di nuovo.', 'Please sign in again.');
    },
  },
  signedIn: {
    'POST logout': ({ user, token, fields }) => {
      forgetDevice(user, fields.registration_id);
      endSession(token);
    },
    /** Where messages for the signed-in person are pushed to. */
    'POST firebase': ({ user, fields }) => registerDevice(user, fields),
    'GET cognito/token': ({ user }) => identityOf(user),
  },
};

/** A phone tells with the login where it is reached. */
function sessionUser(person: Person, fields: Ask['fields']): SessionUser {
  registerDevice(person, fields);
  const { id, uid, name, surname, email, image, cluster: shortname } = person;
  // Undefined if no cluster has the person's shortname. The answer then has a default shortname
  // and no `cluster`.
  const bound = data.clusters.find((cluster) => cluster.shortname === shortname);
  // Flags that the person lacks are sent as `false`, but `show_consent_info` is left out
  // altogether, since spreading `undefined` or `false` adds no key.
  return {
    id,
    uid,
    name,
    surname,
    email,
    image,
    authToken: startSession(person),
    language: { value: person.language },
    user_channel: channelOf(person),
    metadata: person.firstVisit ? {} : { show_intro_vn_oxel: '0' },
    defaultCluster: { shortname: bound?.shortname ?? 'vontrel' },
    ...(bound ? { withCluster: 'NO', cluster: bound } : { withCluster: 'YES' }),
    is_first_time_login: person.firstVisit ?? false,
    isAdmin: person.isAdmin ?? false,
    ...(person.asksConsent && { show_consent_info: { value: 1 } }),
  };
}
