import { refuse } from '../../requests/refusal';
import type { StoredBox } from '../boxes/data';
import { hasSpace } from '../boxes/quota';
import { bytesOf } from '../content/shared-files';
import type { StoredGroup } from '../groups/data';
import { groupsOf } from '../groups/membership';

const QUOTA_REACHED = { error_code: 601 };

/** Refuses files for which the plan has no space left. Text and links need none. */
export function checkRoom(box: StoredBox, files: readonly { upload?: File }[]): void {
  const bytes = bytesOf(files);
  if (bytes > 0 && !hasSpace(box, bytes)) {
    refuse(
      'Lo spazio del piano non basta per questi file. Un amministratore può liberare spazio. Nel frattempo puoi inviare un link in un messaggio.',
      "The plan doesn't have enough space left for these files. An administrator can free up space. In the meantime, you can send a link in a message.",
      QUOTA_REACHED,
    );
  }
}

/** Groups that a message goes to. Refuses deactivated groups and those of other boxes. */
export function recipients(box: StoredBox, to: unknown): StoredGroup[] {
  const chosen = new Set(Array.isArray(to) ? to.map((group) => Number(Object(group).id)) : []);
  if (chosen.size === 0) {
    refuse('Scegli almeno un gruppo di destinatari.', 'Choose at least one group of recipients.');
  }
  const here = groupsOf(box.id);
  return [...chosen].map((wanted) => {
    const group =
      here.find(({ id }) => id === wanted) ??
      refuse(
        `Uno dei gruppi scelti non esiste in «${box.name}» o è stato eliminato. Scegli di nuovo i gruppi.`,
        `One of the chosen groups doesn't exist in “${box.name}”, or has been deleted. Choose the groups again.`,
      );
    if (!group.active) {
      refuse(
        `Il gruppo «${group.name}» non è più attivo. Rimuovilo o scegline un altro.`,
        `The group “${group.name}” is no longer active. Remove it or choose another one.`,
      );
    }
    return group;
  });
}
