/*
 * Suggests and checks usernames, creates organizations and merges new invoice details into
 * existing ones. Checking and creating share `freeUsername`, while a suggestion is built from the
 * title and tested with `isTaken` alone. Creation stores the user's id in `people`, which
 * `organizationFor` looks for before it lets an update through. A refusal ends the handler before
 * it writes to `organizations`.
 */
import { newId } from '../../data/kept';
import { emailAddress, required, valuesIn } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { BASE } from '../billing/first-data/plans';
import { StoredOrganization, organizationFor, organizations } from './data';
import { organizationRecord } from './requests';

/** Creating organizations, and changing their invoice details. */
export const organizationChangeRequests: Requests = {
  signedIn: {
    'POST organization/suggest-username': ({ fields }) => {
      const title = required(fields.name, 'Inserisci un nome.', 'Enter a name.');
      // Decomposing the title separates accents from their letters so that they can be dropped:
      // "Caffè Rossi" becomes "caffe-rossi", and "Al" is padded to "al0". Without a single Latin
      // letter or digit, `match` gives null and the whole chain falls back to `pallido`.
      const words = title
        .normalize('NFD')
        .replace(/\p{M}/gu, '')
        .toLowerCase()
        .match(/[a-z\d]+/g);
      const username = words?.join('-').padEnd(SHORTEST, '0') ?? 'pallido';
      // There is one candidate more than there are organizations, so at least one name is free.
      const further = organizations.all.map((_, index) => `${username}-${index + 2}`);
      // With two organizations stored, the candidates are the plain name, then `-2`, then `-3`,
      // and the first free one wins.
      return { username: [username, ...further].find((name) => !isTaken(name)) };
    },

    'POST organization/check-username': ({ fields }) => {
      freeUsername(fields.username);
    },

    'POST organization/create': ({ user, fields }) => {
      const { name, title, billing_email, cluster, ...consent } = valuesIn(fields.profile_data);
      if (!consent.pld_terms_and_conditions || !consent.pln_privacy_policy) {
        refuse(
          "Per continuare, accetta i termini e l'informativa sulla privacy.",
          'To continue, accept the terms and the privacy policy.',
        );
      }
      if (cluster !== 'pallido') {
        refuse(
          'Puoi creare organizzazioni solo in Pallido.',
          'You can only create organizations in Pallido.',
        );
      }
      // The name, title and address are validated while this object is built, so a refusal leaves
      // nothing stored.
      const organization: StoredOrganization = {
        id: newId(),
        name: freeUsername(name),
        title: required(title, 'Inserisci un nome.', 'Enter a name.'),
        billing_email: emailAddress(billing_email),
        cluster,
        people: [user.id],
        planId: BASE,
        invoices: {},
      };
      organizations.add(organization);
      return organizationRecord(organization);
    },

    'POST organization/update': ({ user, fields }) => {
      const organization = organizationFor(user, fields.organization_id);
      // Sent fields replace stored ones with the same key and the rest stay: sending just
      // `invoice_name` keeps `invoice_country`.
      const invoices = { ...organization.invoices, ...valuesIn(fields.profile_data) };
      organizations.change(organization, { invoices });
      return { billing_type: invoices.billing_type };
    },
  },
};

const SHORTEST = 3;

/**
 * Ignores case, so "Ferri-Legno" counts as taken once "ferri-legno" exists.
 */
const isTaken = (username: string): boolean =>
  organizations.all.some(({ name }) => name.toLowerCase() === username.toLowerCase());

/**
 * Returns the trimmed username, which is what creation stores. A missing value becomes an empty
 * string and is refused as too short.
 */
function freeUsername(given: unknown): string {
  const username = String(given ?? '').trim();
  if (username.length < SHORTEST || !/^[\w-]+$/.test(username)) {
    refuse(
      'Il nome utente deve avere almeno 3 lettere o cifre, senza spazi.',
      'The username needs at least 3 letters or digits, without spaces.',
    );
  }
  return isTaken(username)
    ? refuse('Questo nome utente è già in uso.', 'This username is already taken.')
    : username;
}
