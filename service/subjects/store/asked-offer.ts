/*
 * Finds offers by id and checks what a user may do with them. The functions build on each other:
 * `offerWith` just finds, `offerFor` also requires access to the box, and `editableOffer` adds the
 * right to offer there.
 */
import { derived } from '../../data/derived';
import { refuse } from '../../requests/refusal';
import { boxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { mayOffer } from '../groups/membership';
import type { Person } from '../people/data';
import { StoredOffer, offers } from './data';

const byId = derived([offers], () => new Map(offers.all.map((offer) => [offer.id, offer])));

/**
 * Ids may come as text: "7004" and 7004 find the same offer. A missing id becomes NaN, which
 * matches none and is refused.
 */
export const offerWith = (id: unknown): StoredOffer =>
  byId().get(Number(id)) ?? refuse('Questa offerta non esiste più.', 'This offer no longer exists.');

/** Returns an offer of a box that the user belongs to. Everybody there may publish it and change its picture. */
export function offerFor(user: Person, id: unknown): StoredOffer {
  const offer = offerWith(id);
  // Called for its check; the box itself isn't needed here.
  boxFor(user, offer.context_id);
  return offer;
}

export function editableOffer(user: Person, id: unknown): StoredOffer {
  const offer = offerWith(id);
  checkMayOffer(user, boxFor(user, offer.context_id));
  return offer;
}

export function checkMayOffer(user: Person, box: StoredBox): void {
  if (!mayOffer(user, box)) {
    refuse(
      `Non puoi creare o modificare corsi, eventi o prodotti in «${box.name}». Chiedi a un amministratore di autorizzarti.`,
      `You can't create or edit courses, events or products in “${box.name}”. Ask an administrator to authorise you.`,
    );
  }
}
