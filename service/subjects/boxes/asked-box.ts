import { refuse } from '../../requests/refusal';
import { belongsTo, mayEdit } from '../groups/membership';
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
  return mayEdit(user, box)
    ? box
    : refuse(
        `Solo gli amministratori di «${box.name}» possono farlo.`,
        `Only administrators of “${box.name}” can do this.`,
      );
}
