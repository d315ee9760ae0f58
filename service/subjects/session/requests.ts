/*
 * Logs people in and out, and registers their devices. Both logins first establish the person, one
 * by password and one by single sign-on, and then meet in `sessionUser`, which registers the
 * device, starts the session and builds the answer for the client. Logging out reverses the first
 * two of these steps.
 */
import type { SessionUser } from '../../../src/contract/session';
import { forgetDevice, registerDevice } from '../../push/devices';
import { refuse } from '../../requests/refusal';
import type { Ask, Requests } from '../../requests/serve';
import { signedOnPerson } from '../../sign-on';
import { identityOf } from '../../storage/identity-pool';
import { channelOf } from '../messages/announcements';
import { Person, personWithPassword } from '../people/data';
import { clusters } from '../tenant/data';
import { endSession, startSession } from './sessions';

export const sessionRequests: Requests = {
  open: {
    'POST login-mobile': ({ fields }) =>
      sessionUser(personWithPassword(fields.username, fields.password), fields),

    /** Login with single sign-on, whose token proves who the user is. */
    'POST login': ({ fields }) => {
      const person = signedOnPerson(String(fields.myToken));
      // The person named by the token must also be the one the client claims to be. An unknown
      // token and a different `uid` get the same refusal.
      return person && person.uid === fields.uid
        ? sessionUser(person, fields)
        : refuse('Accesso non riuscito. Accedi di nuovo.', 'The login failed. Log in again.');
    },
  },
  signedIn: {
    'POST logout': ({ user, token, fields }) => {
      forgetDevice(user, fields.registration_id);
      // Puts the token among the ended ones, after which `sessionOf` finds no user for it.
      endSession(token);
    },
    /** Registers a device for push notifications. */
    'POST firebase': ({ user, fields }) => registerDevice(user, fields),
    'GET cognito/token': ({ user }) => identityOf(user),
  },
};

/** Starts a session. Phones send their push registration together with the login. */
function sessionUser(person: Person, fields: Ask['fields']): SessionUser {
  registerDevice(person, fields);
  const { id, uid, name, surname, email, image, cluster: shortname } = person;
  // Undefined for a person without a matching cluster. The answer then has `withCluster` "YES" and
  // the default "vontrel"; a person bound to a cluster gets "NO" together with that cluster.
  const bound = clusters.find((cluster) => cluster.shortname === shortname);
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
