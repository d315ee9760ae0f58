/*
 * Lets users create, read and change the sellers they act for, and lists the sellers of a box.
 * Single sellers are reached through `sellerFor`, which searches only among the user's own.
 * Creation and change share `givenSeller`, which validates the profile and then settles which scan
 * of an identity document belongs to it.
 */
import type { ListedProvider, ProviderSaved, ServiceProvider } from '../../../src/contract/store';
import { newId } from '../../data/kept';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { identityIdOf } from '../../storage/identity-pool';
import { opened, takeOver } from '../../storage/uploads';
import { boxFor } from '../boxes/asked-box';
import { fileOf } from '../content/documents';
import type { Person } from '../people/data';
import { StoredSeller, sellers } from './data';
import { listedSeller, sellerRecord } from './records';
import { givenProfile } from './seller-fields';
import { sellersIn, sellersOf } from './sellers';

/** Profiles of sellers. */
export const sellerRequests: Requests = {
  signedIn: {
    'GET service-provider': ({ user }): ListedProvider[] => sellersOf(user).map(listedSeller),

    'GET context/:id/service-providers': ({ user, params }): ListedProvider[] =>
      sellersIn(boxFor(user, params.id)).map(listedSeller),

    'GET service-provider/:id': ({ user, params }): ServiceProvider =>
      sellerRecord(sellerFor(user, params.id)),

    'GET service-provider/:id/document': ({ user, params }): File => {
      const { scan } = sellerFor(user, params.id);
      return scan
        ? fileOf(scan)
        : refuse(
            'Questo Service Provider non ha caricato nessun documento.',
            "This Service Provider hasn't uploaded a document.",
          );
    },

    'POST service-provider': ({ user, fields, language }): ProviderSaved & { id: number } => {
      const id = newId();
      // The creator is the first person who acts for the seller. A later change passes neither
      // `people` nor `status`, so editing the profile leaves both alone.
      sellers.add({ id, people: [user.id], status: 'PENDING', ...givenSeller(user, fields) });
      return { id, info: { it: 'Profilo creato.', en: 'Profile created.' }[language] };
    },

    'PUT service-provider/:id': ({ user, params, fields, language }): ProviderSaved => {
      const seller = sellerFor(user, params.id);
      sellers.change(seller, givenSeller(user, fields, seller));
      return { info: { it: 'Profilo aggiornato.', en: 'Profile updated.' }[language] };
    },
  },
};

/**
 * A seller of other people gets the same refusal as an id that doesn't exist.
 */
const sellerFor = (user: Person, id: unknown): StoredSeller =>
  sellersOf(user).find((seller) => seller.id === Number(id)) ??
  refuse('Questo Service Provider non esiste.', "This Service Provider doesn't exist.");

function givenSeller(
  user: Person,
  { provider_data }: SignedInAsk['fields'],
  before?: StoredSeller,
): Pick<StoredSeller, 'profile' | 'scan'> {
  const data = Object(provider_data);
  const profile = givenProfile(data);
  // The profile is validated first, so a refused field stops the request before an upload is taken
  // over. An organization has no scan, and switching to that type drops the stored one.
  return { profile, scan: profile.type === 'PERSONAL' ? givenScan(user, data, before) : undefined };
}

/**
 * The client identifies a new scan by its storage key or by its signed URL. An unchanged scan comes with the URL that
 * `sellerRecord` returns.
 */
function givenScan(
  user: Person,
  { filekey, filename, id_url }: Record<string, unknown>,
  before?: StoredSeller,
): StoredSeller['scan'] {
  // Sending neither a key nor a URL removes the scan.
  if (!filekey && !id_url) {
    return undefined;
  }
  // A new key wins over the URL. The check of `before.scan` matters: without a scan `id_url` is
  // empty, and every text ends with an empty one. Only the end is compared, so the client may put
  // something in front of the URL.
  if (!filekey && before?.scan && String(id_url).endsWith(sellerRecord(before).id_url!)) {
    return before.scan;
  }
  // What remains is a new upload. If there is no key and `opened` yields nothing for the URL, the
  // user has to upload again.
  const key =
    filekey ||
    opened(id_url)?.key ||
    refuse(
      'Il link del documento caricato è scaduto. Carica di nuovo il documento.',
      'The link to the uploaded document has expired. Upload the document again.',
    );
  // Without a file name the last part of the key serves, so "a/b/card.pdf" gives "card.pdf".
  const name = filename || String(key).split('/').at(-1);
  // The first argument is built from the identity id of the signed-in user, not from anything in
  // the request. The stored file name is the one that the upload reports.
  const upload = takeOver(`${identityIdOf(user)}/`, key, name);
  return { filename: upload.name, upload };
}
