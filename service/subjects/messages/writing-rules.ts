import { refuse } from '../../requests/refusal';
import type { StoredBox } from '../boxes/data';
import { hasSpace, isOvercrowded } from '../boxes/quota';
import { oxelOf } from '../boxes/tree';
import { bytesOf } from '../content/shared-files';
import type { StoredGroup } from '../groups/data';
import { groupsOf, mayWrite } from '../groups/membership';
import type { Person } from '../people/data';

const QUOTA_REACHED = { error_code: 601 };

export function checkMayWrite(person: Person, box: StoredBox): void {
  if (!mayWrite(person, box)) {
    refuse(
      'Qui sei ospite: puoi leggere e rispondere. Per scrivere un messaggio, chiedi a un amministratore di farti membro.',
      'You are a guest here: you can read and reply. To write a message, ask an administrator to make you a member.',
    );
  }
  const oxel = oxelOf(box);
  if (isOvercrowded(oxel)) {
    refuse(
      `«${oxel.name}» ha più persone dei posti del suo piano, e per ora nessuno può scrivere. Un amministratore può togliere qualcuno, o il proprietario scegliere un piano più grande.`,
      `“${oxel.name}” has more people than its plan has places, and for now nobody can write. An administrator can remove somebody, or the owner choose a larger plan.`,
      QUOTA_REACHED,
    );
  }
}

/** Only files take space. */
export function checkRoom(box: StoredBox, files: readonly { upload?: File }[]): void {
  const bytes = bytesOf(files);
  if (bytes > 0 && !hasSpace(box, bytes)) {
    refuse(
      'Lo spazio del piano non basta per questi file. Un amministratore può fare posto; intanto puoi mandare un link in un messaggio.',
      'The plan’s space has no room left for these files. An administrator can make some; meanwhile, a message can bring a link.',
      QUOTA_REACHED,
    );
  }
}

/** The groups that a message goes to: active ones of its own box. */
export function recipients(box: StoredBox, to: unknown): StoredGroup[] {
  const chosen = new Set(Array.isArray(to) ? to.map((group) => Number(Object(group).id)) : []);
  if (chosen.size === 0) {
    refuse(
      'Scegli almeno un gruppo: il messaggio arriva a chi ne fa parte.',
      'Choose at least one group: its people get the message.',
    );
  }
  const here = groupsOf(box.id);
  return [...chosen].map((wanted) => {
    const group =
      here.find(({ id }) => id === wanted) ??
      refuse(
        `Uno dei gruppi scelti non c’è, o non c’è più, in «${box.name}». Scegli di nuovo a chi scrivere.`,
        `One of the chosen groups is not, or no longer, in “${box.name}”. Choose again whom to write to.`,
      );
    if (!group.active) {
      refuse(
        `Il gruppo «${group.name}» non è più attivo. Toglilo, o scegline un altro.`,
        `The group “${group.name}” is no longer active. Remove it, or choose another.`,
      );
    }
    return group;
  });
}
