/*
 * Handles invitations from both sides: people who may invite list, send and withdraw them for a
 * box, and the people invited list, accept or decline their own. The handlers check rights and
 * turn client input into groups and addressees, then leave the changes to `invite`, `join` and
 * `closeInvitation`. Invited people reach an invitation through `receivedInvitation`, which
 * searches just those sent to their own address. Two record functions shape the answers, one for
 * each side.
 */
import type { OpenInvitation, ReceivedInvitation } from '../../../src/contract/invitations';
import { emailAddress } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { boxWithId, oxelOf } from '../boxes/tree';
import { ADMINISTRATORS, StoredGroup, groups } from '../groups/data';
import { groupsOf, mayEdit, mayInvite } from '../groups/membership';
import { Person, personWithEmail, personWithId } from '../people/data';
import { Addressee, StoredInvitation, invitations } from './data';
import { checkMayJoin, closeInvitation, invitationsFor, invite, join } from './inviting';

/**
 * Counted after entries with the same address have been merged.
 */
const MOST_AT_ONCE = 15;

/** Inviting people to a box, and answering or withdrawing invitations. */
export const invitationRequests: Requests = {
  signedIn: {
    'GET received-invitations': ({ user }) => invitationsFor(user).map(receivedRecord),

    'GET context/:id/invitations': ({ user, params }) => {
      // The id is taken from the box because `params.id` is text, which would never equal the
      // numeric `boxId`.
      const { id } = boxFor(user, params.id);
      const open = invitations.all.filter(({ boxId }) => boxId === id);
      return { invitations: open.map(openRecord), total: open.length };
    },

    'POST context/:id/invitations': ({ user, params, fields, language }) => {
      const box = boxFor(user, params.id);
      if (!mayInvite(user, box)) {
        refuse(
          'Solo gli amministratori e le persone autorizzate da loro possono invitare.',
          'Only administrators, and people they have authorised, can invite others.',
        );
      }
      const groups = chosenGroups(user, box, fields.groupid);
      const addressees = addresseesIn(fields.to_mail);
      const sent = invite(user, box, groups, addressees);
      // `invite` leaves out people for whom no new group remained. If one of three addressees is
      // already in all the groups, `sent` has two entries and `names` holds the third person.
      const others = addressees.filter(({ email }) => !sent.some((invitation) => invitation.email === email));
      const names = others.map(({ name }) => name).join(', ');
      const info = {
        it: `Invito inviato. Già presenti o già invitati: ${names}.`,
        en: `Invitation sent. Already here or already invited: ${names}.`,
      }[language];
      // `sent[0]` exists because `invite` refuses rather than return an empty list. With several
      // new invitations, the record describes the first. Spreading an empty `names` adds nothing,
      // so `info` appears just when somebody was left out.
      return { ...openRecord(sent[0]), ...(names && { info }) };
    },

    'POST group/update delete-inv': ({ user, fields }) => {
      // A missing or non-numeric id becomes NaN, which equals no id and so leads to the refusal
      // below.
      const invitation = invitations.all.find(({ id }) => id === Number(fields.tginv));
      if (!invitation) {
        refuse(
          'Questo invito non è più in attesa: ha già avuto risposta o è stato ritirato.',
          'This invitation is no longer pending: it has been answered or withdrawn.',
        );
      }
      // The sender passes on `fromId` alone; `boxFor` and `mayEdit` are asked only about other
      // users.
      if (invitation.fromId !== user.id && !mayEdit(user, boxFor(user, invitation.boxId))) {
        refuse(
          "Solo chi ha inviato l'invito o un amministratore può ritirarlo.",
          'Only the person who sent the invitation or an administrator can withdraw it.',
        );
      }
      closeInvitation(invitation);
      return [[{ id: invitation.id }]];
    },

    'POST group/update accept': ({ user, fields }) => {
      const invitation = receivedInvitation(user, fields.invid);
      // Places are checked again because they may have been taken since the invitation was sent.
      // This must come before `join`, which changes the groups and closes the invitation; after a
      // refusal here it stays open.
      checkMayJoin(invitation, user);
      join(user, invitation);
      // Built after `join`, so the accepted invitation is no longer in the list. The id is that of
      // the Oxel, even if the invitation was to a context in it.
      return [invitationsFor(user).map(receivedRecord), [{ id: oxelOf(boxWithId(invitation.boxId)!).id }]];
    },

    'POST group/update decline': ({ user, fields }) => {
      const invitation = receivedInvitation(user, fields.invid);
      closeInvitation(invitation);
      return [[receivedRecord(invitation)]];
    },
  },
};

/** Groups that people are invited to. The client sends their ids as a list, or as one text separated by "|". */
function chosenGroups(user: Person, box: StoredBox, ids: unknown): StoredGroup[] {
  // "11|14" becomes `[11, 14]`. Empty pieces are dropped first, as `Number` would turn them into
  // 0.
  const chosen = (Array.isArray(ids) ? ids : String(ids ?? '').split('|')).filter(Boolean).map(Number);
  const groups = groupsOf(box.id).filter(({ id }) => chosen.includes(id));
  // Every id must belong to this box. Repeated ids count once: "11|11|99" has two different ids,
  // so if only 11 is found, the request is refused.
  if (groups.length === 0 || groups.length < new Set(chosen).size) {
    refuse(`Scegli uno o più gruppi di «${box.name}».`, `Choose one or more groups of “${box.name}”.`);
  }
  if (!mayEdit(user, box) && groups.some(({ category }) => category === ADMINISTRATORS)) {
    refuse(
      'Solo un amministratore può invitare altri amministratori.',
      'Only an administrator can invite other administrators.',
    );
  }
  return groups;
}

/** People to invite, without duplicate e-mail addresses. */
function addresseesIn(list: unknown): Addressee[] {
  const found = new Map<string, Addressee>();
  for (const entry of Array.isArray(list) ? list : []) {
    const email = emailAddress(entry?.email);
    // A later entry with the same address replaces the name but keeps the first one's place. A
    // blank name falls back to the address.
    found.set(email, { email, name: String(entry.name ?? '').trim() || email });
  }
  if (found.size === 0 || found.size > MOST_AT_ONCE) {
    refuse(
      `Puoi invitare da 1 a ${MOST_AT_ONCE} persone alla volta.`,
      `You can invite from 1 to ${MOST_AT_ONCE} people at a time.`,
    );
  }
  return [...found.values()];
}

/**
 * The id of an invitation to somebody else is refused just like one that doesn't exist.
 */
const receivedInvitation = (user: Person, id: unknown): StoredInvitation =>
  invitationsFor(user).find((invitation) => invitation.id === Number(id)) ??
  refuse('Questo invito non è più valido.', 'This invitation is no longer valid.');

/**
 * People with an account appear under their own name and image, others under the name that the
 * inviting person gave.
 */
function openRecord({ id, email, name }: StoredInvitation): OpenInvitation {
  const person = personWithEmail(email);
  return person
    ? { id, name: `${person.name} ${person.surname}`, image: person.image }
    : { id, name, image: '' };
}

/**
 * Ids of deleted groups match nothing in `groups.all` and are skipped. Groups with the same name
 * are shown once.
 */
function receivedRecord({ id, fromId, boxId, groupIds }: StoredInvitation): ReceivedInvitation {
  const from = personWithId(fromId);
  const oxel = oxelOf(boxWithId(boxId)!);
  const names = groups.all.filter((group) => groupIds.includes(group.id)).map(({ name }) => name);
  return {
    id,
    from_name: `${from.name} ${from.surname}`,
    from_img: from.image,
    group_name: [...new Set(names)].join(', '),
    place_name: oxel.name,
    place_img: oxel.image,
  };
}
