import { refuse } from '../../requests/refusal';
import { belongsTo, mayEdit, mayOffer } from '../groups/membership';
import type { Person } from '../people/data';
import type { StoredBox } from './data';
import { boxWithId } from './tree';

/** Returns the box that a request names. Users who don't belong to the box are refused. */
export function boxFor(user: Person, id: unknown): StoredBox {
  const box = boxWithId(Number(id));
  return box && belongsTo(user, box)
    ? box
    : refuse(
        'Questo Oxel o contesto non esiste o non ne fai parte. Chiedi a un amministratore di invitarti.',
        "This Oxel or context doesn't exist, or you don't belong to it. Ask an administrator to invite you.",
      );
}

export function editableBoxFor(user: Person, id: unknown): StoredBox {
  const box = boxFor(user, id);
  return mayEdit(user, box) ? box : refuseOthers(box);
}

/** People who manage the courses of a box may also change the box itself, and create contexts and groups in it. */
export function arrangeableBoxFor(user: Person, id: unknown): StoredBox {
  const box = boxFor(user, id);
  return mayOffer(user, box) ? box : refuseOthers(box);
}

const refuseOthers = ({ name }: StoredBox): never =>
  refuse(
    `Solo gli amministratori di «${name}» possono farlo.`,
    `Only administrators of “${name}” can do this.`,
  );
