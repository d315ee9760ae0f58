/*
 * Checks an entered card and keeps it under its holder, an organization or a person, and finds the
 * cards that can pay for an organization. Holders are texts with a prefix, so organization 5 and
 * person 5 don't share cards. Both routes end in `keepCard`, which refuses at the first field that
 * fails and stores neither expiry date nor security code.
 */
import { isCardNumber } from '../../card-number';
import { wallClock } from '../../clock';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Ask, Requests } from '../../requests/serve';
import type { Person } from '../people/data';
import { StoredOrganization, organizationFor } from '../tenant/data';
import { StoredCard, cards, hashOf } from './data';

/** Stores cards for later payments. */
export const cardRequests: Requests = {
  signedIn: {
    'POST organization/:id/credit-card': ({ user, params, fields }) =>
      keepCard(holderOf(organizationFor(user, params.id)), fields),
    'POST settings/credit-card': ({ user, fields }) => keepCard(personal(user), fields),
  },
};

const holderOf = ({ id }: StoredOrganization): string => `organization ${id}`;
const personal = ({ id }: Person): string => `person ${id}`;

/** Cards that can pay for an organization: its own, and those of the user who pays. */
export const cardsOf = (user: Person, organization: StoredOrganization): StoredCard[] =>
  cards.all.filter(({ holder = personal(user) }) =>
    [personal(user), holderOf(organization)].includes(holder),
  );

function keepCard(holder: string, fields: Ask['fields']): { id: number } {
  required(
    fields.cardholder_name,
    'Inserisci il nome del titolare della carta.',
    'Enter the name of the card holder.',
  );
  // Only strings are accepted: as numbers, these values would lose their leading zeros.
  const [number, month, year, code] = [fields.number, fields.exp_month, fields.exp_year, fields.cvc].map(
    (given) => (typeof given === 'string' ? given : ''),
  );
  if (!isCardNumber(number)) {
    refuse('Questo numero di carta non è valido.', 'This card number is not valid.');
  }
  // The month may be "5" or "05", but the year needs four digits, since the next check compares
  // texts.
  if (!/^(0?[1-9]|1[0-2])$/.test(month) || !/^\d{4}$/.test(year)) {
    refuse('La data di scadenza della carta non è valida.', 'The expiry date of the card is not valid.');
  }
  // A card is valid through the whole month of its expiry. Without the padding, "2026-5" would
  // sort after "2026-12" and count as later.
  if (`${year}-${month.padStart(2, '0')}` < wallClock(Date.now()).slice(0, 7)) {
    refuse('Questa carta è scaduta.', 'This card has expired.');
  }
  if (!/^\d{3,4}$/.test(code)) {
    refuse('Questo codice di sicurezza non è valido.', 'This security code is not valid.');
  }
  const numberHash = hashOf(number);
  // A card without a holder counts as this holder's own, so it can't be stored again. The same
  // number under another holder doesn't matter and gets an entry of its own.
  const known = cards.all.find(
    (card) => card.numberHash === numberHash && (card.holder ?? holder) === holder,
  );
  if (known) {
    const details = { CARD_EXIST: true, billing: { id: known.id } };
    refuse('Questa carta è già salvata.', 'This card is already saved.', details);
  }
  const id = newId();
  cards.add({ id, holder, numberHash });
  return { id };
}
