/*
 * Shows the rows of a stored import file, invites the people in the rows that the client sends
 * back, and reports how each row went. The three requests all start with `fileFor`, which checks
 * the user before it looks for the file. The POST stores its outcomes on the file: they block a
 * second import and are what the saved list is made from.
 */
import type { ImportResult } from '../../../src/contract/invitations';
import { emailAddress } from '../../requests/fields';
import { Refusal, refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { StoredBox } from '../boxes/data';
import { boxWithId } from '../boxes/tree';
import type { StoredGroup } from '../groups/data';
import { groupsOf } from '../groups/membership';
import type { Person } from '../people/data';
import { ImportFile, ImportOutcome, importFiles } from './data';
import { invite } from './inviting';

/** Sends invitations from a file that is on the service already. Only administrators of the service may do so. */
export const importRequests: Requests = {
  signedIn: {
    'GET import/invitation/:file': ({ user, params }) => ({ invitations: fileFor(user, params.file).rows }),

    'POST import/invitation/:file': ({ user, params, fields }) => {
      const file = fileFor(user, params.file);
      const box =
        boxWithId(file.boxId) ??
        refuse(
          "L'Oxel o il contesto a cui si riferisce questo file non esiste più.",
          'The Oxel or context that this file is for no longer exists.',
        );
      // Outcomes are stored once all rows have been tried, so a request that is refused earlier
      // leaves the file open for another try.
      if (file.outcomes) {
        refuse('Questo file è già stato importato.', 'This file has already been imported.');
      }
      // The rows come from the request and not from the file. Anything but an array counts as no
      // rows.
      const rows: unknown[] = Array.isArray(fields.data) ? fields.data : [];
      if (rows.length === 0) {
        refuse("Non c'è nessuno da invitare.", 'There is nobody to invite.');
      }
      // `Object(row)` turns null into an empty object, so that `send` can read its fields. Rows go
      // one after another: a second row with the same address and groups meets the invitation
      // stored by the first and is refused.
      importFiles.change(file, { outcomes: rows.map((row) => send(Object(row), user, box)) });
    },

    'GET saved/import/invitation/:file': ({ user, params, language }): ImportResult[] =>
      (fileFor(user, params.file).outcomes ?? []).map(({ username, email, refusal }) => ({
        username,
        email,
        status: refusal
          ? { it: 'Non invitato', en: 'Not invited' }[language]
          : { it: 'Invitato', en: 'Invited' }[language],
        comment: refusal?.texts[language] ?? '',
      })),
  },
};

function fileFor(user: Person, name: string): ImportFile {
  if (!user.isAdmin) {
    refuse(
      'Solo gli amministratori del servizio possono importare inviti.',
      'Only administrators of the service can import invitations.',
    );
  }
  return (
    importFiles.all.find((file) => file.name === name) ??
    refuse("Non c'è nessun file con questo nome.", 'There is no file with this name.')
  );
}

/** Invites the person of one row. A refusal is stored in the result and doesn't stop the other rows. */
function send(row: Record<string, unknown>, user: Person, box: StoredBox): ImportOutcome {
  const told = { username: String(row.username ?? ''), email: String(row.email ?? '') };
  try {
    // Group names are looked up before the address is checked, so a row with both wrong reports
    // the group. Both calls must stay inside the `try` for their refusals to count for this row
    // alone.
    invite(user, box, groupsNamed(row.groups_name, box), [
      { email: emailAddress(told.email), name: told.username },
    ]);
    return told;
  } catch (refusal) {
    if (refusal instanceof Refusal) {
      return { ...told, refusal };
    }
    // Other errors end the whole import, before any outcomes are stored.
    throw refusal;
  }
}

/**
 * Finds groups by their exact names, with spaces around them removed: "Ante; Cucine" asks for two
 * groups. One unknown name refuses the row, so nobody is invited to just some of the groups.
 */
function groupsNamed(names: unknown, box: StoredBox): StoredGroup[] {
  const wanted = String(names ?? '')
    .split(';')
    .map((name) => name.trim());
  return wanted.map(
    (wantedName) =>
      groupsOf(box.id).find(({ name }) => name === wantedName) ??
      refuse(`Il gruppo «${wantedName}» non esiste.`, `The group “${wantedName}” doesn't exist.`),
  );
}
