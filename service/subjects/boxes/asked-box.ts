import { refuse } from '../../requests/refusal';
import { belongsTo, mayEdit } from '../groups/membership';
import type { Person } from '../people/data';
import type { StoredBox } from './data';
import { boxWithId } from './tree';

/** The box that a request names, or a refusal for whoever has no part in it. */
export function boxFor(user: Person, id: unknown): StoredBox {
  const box = boxWithId(Number(id));
  return box && belongsTo(user, box)
    ? box
    : refuse(
        'Questo spazio non esiste, o non ne fai parte. Scegline un altro, o fatti invitare da un amministratore.',
        'This space does not exist, or you do not belong to it. Choose another, or ask an administrator to invite you.',
      );
}

export function editableBoxFor(user: Person, id: unknown): StoredBox {
  const box = boxFor(user, id);
  return mayEdit(user, box)
    ? box
    : refuse('Solo un amministratore può farlo.', 'Only an administrator can do this.');
}
