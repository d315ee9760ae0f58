/*
 * Creates accounts and changes their verification and password. Both ways of signing up check the
 * consent and then store the person through `addPerson`; the one with an invitation takes the
 * address from that invitation and ends by joining. Setting a new password takes two requests,
 * which share the single address kept in `newPassword`: the first writes it, the second reads it.
 * Failed checks end in `refuse`, which doesn't return, so the lines after a check can rely on it.
 */
import { kept, newId } from '../../data/kept';
import { emailAddress, required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Ask, Requests } from '../../requests/serve';
import { invitations } from '../invitations/data';
import { checkMayJoin, join } from '../invitations/inviting';
import { Person, people, personWithEmail } from '../people/data';

/**
 * Signing up, verifying an e-mail address and setting a new password. No mails are sent, so their links have fixed
 * keys:
 * - `verify-email/<e-mail>/demo` verifies an address,
 * - the token "demo" sets a new password for the address that last requested one,
 * - the keys "demo" and `<e-mail>` open an invitation for an address without an account.
 */
export const accountRequests: Requests = {
  open: {
    'POST signup': ({ fields }) => {
      const { firstname: name, lastname: surname, email, newPW: password, newPWR, language } = fields;
      // If both passwords are missing they are equal and pass here, so the missing password is
      // left to `required` in `addPerson`.
      if (password !== newPWR) {
        refuse('Le password non coincidono.', "The passwords don't match.");
      }
      checkConsent(fields, ['pallido']);
      addPerson({ name, surname, email, password, language });
    },

    'GET get-invitation/:keys': ({ params }) => {
      // "demo[KEY_TWO]k1" gives "demo" and "k1". Without the separator, `key2` is undefined.
      const [key1, key2] = params.keys.split('[KEY_TWO]');
      return { to_mail: invitationWith(key1, key2).email };
    },

    'POST signup-request': ({ fields }) => {
      const invitation = invitationWith(fields.key1, fields.key2);
      checkConsent(fields, ['pallido', 'kestrano']);
      // Has to come before `addPerson`, which stores the person: someone who may not join is
      // turned down while there is no account yet.
      checkMayJoin(invitation);
      const { name, surname, password, language } = fields;
      // The address comes from the invitation and not from the fields, because `verified` is set
      // below without any further check.
      const person = addPerson({ name, surname, email: invitation.email, password, language });
      // The keys were sent by mail, which proves that the address belongs to this person.
      person.verified = true;
      join(person, invitation);
    },

    'POST verify-email/:keyOne/:keyTwo': ({ params }) => {
      const person = personWithEmail(params.keyOne);
      if (!person || params.keyTwo !== KEY_OF_EVERY_MAIL) {
        refuse('Questo link non è valido.', 'This link is not valid.');
      }
      const { email, verified } = person;
      if (verified) {
        refuse(
          'Questo indirizzo email è già stato verificato.',
          'This email address has already been verified.',
          { ALREADY_VERIFIED: true, email },
        );
      }
      person.verified = true;
      return { VERIFIED: 'SUCCESS', email };
    },

    'POST reset-password': ({ fields }) => {
      const person = personWithEmail(fields.username);
      // If nobody has this address, `refuse` ends the request before the assignment, and the
      // address of an earlier request stays. There is room for one address: if A and then B
      // request a password, the next update changes the password of B.
      newPassword().email =
        person?.email ??
        refuse(
          'Non esiste nessun account con questo indirizzo email.',
          'There is no account with this email address.',
        );
    },

    'POST update-password': ({ fields }) => {
      const person = personWithEmail(newPassword().email);
      if (!person || fields.token !== KEY_OF_EVERY_MAIL) {
        refuse(
          'Questo link non è più valido. Richiedine uno nuovo.',
          'This link is no longer valid. Request a new one.',
        );
      }
      // Checked before the kept address is cleared, so after a missing password the same link can
      // be used again.
      person.password = required(fields.password, 'Scegli una password.', 'Choose a password.');
      newPassword().email = '';
    },

    'POST invitation-request': ({ fields, language }) => {
      // Called just for its check. The address isn't stored.
      emailAddress(fields.email);
      return {
        message: { it: 'Grazie, ti scriveremo presto.', en: 'Thank you, we will write to you soon.' }[
          language
        ],
      };
    },

    'POST vn-contactus': ({ fields, language }) => {
      emailAddress(fields.email);
      required(fields.comment, 'Scrivi un messaggio.', 'Write a message.');
      return { success: { it: 'Messaggio ricevuto, grazie.', en: 'Message received, thank you.' }[language] };
    },
  },
};

/**
 * Declared below the handlers that read it, which works because they run after the module has
 * loaded.
 */
const KEY_OF_EVERY_MAIL = 'demo';

/** E-mail address that last requested a new password. */
const newPassword = kept(() => ({ email: 'bruno@vontrel.example' }));

/**
 * An invitation with a key of its own needs that key as `key2`; the address stands in just where
 * the key is null or undefined.
 */
const invitationWith = (key1: unknown, key2: unknown) =>
  invitations.all.find(({ key, email }) => key1 === KEY_OF_EVERY_MAIL && key2 === (key ?? email)) ??
  refuse('Questo invito non è più valido.', 'This invitation is no longer valid.');

/**
 * Refuses without consent to the terms and privacy policy. Some clusters have their own, in addition to the general
 * ones.
 */
function checkConsent({ consent, cluster }: Ask['fields'], clustersWithOwnTerms: string[]): void {
  const own = clustersWithOwnTerms.includes(String(cluster)) ? [`_${cluster}`] : [];
  // For "pallido", if the caller lists it, this gives four names: `terms_and_conditions`,
  // `privacy_policy`, and both again with `_pallido`. For a cluster that isn't listed, the general
  // two remain.
  const needed = ['', ...own].flatMap((end) => [`terms_and_conditions${end}`, `privacy_policy${end}`]);
  // `Object` turns a missing consent into an empty object, so its names give NaN and are refused.
  // 1, "1" and true count as consent.
  if (needed.some((name) => Number(Object(consent)[name]) !== 1)) {
    refuse(
      "Per continuare, accetta i termini e l'informativa sulla privacy.",
      'To continue, accept the terms and the privacy policy.',
    );
  }
}

/**
 * Checks everything before `people.add`, so a refused request stores nobody. The address returned
 * by `emailAddress` is used both for the search for duplicates and for the new person. A language
 * other than "en" becomes "it".
 */
function addPerson(fields: Record<'name' | 'surname' | 'email' | 'password' | 'language', unknown>): Person {
  const email = emailAddress(fields.email);
  if (personWithEmail(email)) {
    refuse(
      'Esiste già un account con questo indirizzo email. Accedi oppure usa un altro indirizzo.',
      'An account with this email address already exists. Log in, or use another address.',
    );
  }
  const id = newId();
  const person: Person = {
    id,
    uid: `u-${id}`,
    name: required(fields.name, 'Inserisci il tuo nome.', 'Enter your first name.'),
    surname: required(fields.surname, 'Inserisci il tuo cognome.', 'Enter your last name.'),
    email,
    password: required(fields.password, 'Scegli una password.', 'Choose a password.'),
    image: '',
    language: fields.language === 'en' ? 'en' : 'it',
    verified: false,
    firstVisit: true,
    profile: { bio: '', work_place: '', work_position: '', work_location: '' },
  };
  people.add(person);
  return person;
}
