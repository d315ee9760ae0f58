/*
 * Builds a list of stored invitations from three sources: those that `invitationsTo` gives for
 * each row of `oxelRows`, one that is written out in full, and those parsed from the text in
 * `rows`. The written-out one has a `key`, for which the text has no column.
 */
import { lines } from '../../../data/many';
import { oxelRows } from '../../boxes/first-data/boxes';
import { invitationsTo } from '../../boxes/first-data/outline';
import { idOf } from '../../people/first-data/people';
import type { StoredInvitation } from '../data';

/** Invitations to single groups. Each line has the id, box, groups, inviting person, e-mail address and name. */
const rows = `
  1902 1 11,14 anna paolo.ghezzi@posta.example Paolo Ghezzi
  1903 1 13 anna lorenzo@vontrel.example Lorenzo
  1904 1 12 marta studio.carminati@posta.example Studio Carminati
  1905 110 404 anna rossi.famiglia@posta.example Signora Rossi
  1906 2 22 anna elisa.tironi@posta.example Elisa Tironi
  1907 14 142 anna traslochi.valli@posta.example Traslochi Valli
  1908 38 381,3820 anna irene@vontrel.example Irene
  1909 38 381,3825 anna giulia@vontrel.example Giulia
  1910 38 3842 marta liuteria.benigni@posta.example Liuteria Benigni
  1911 38 3845 anna cesti.moroni@posta.example Cesti Moroni
  1912 38 3846 anna banca.della.valle@posta.example Banca della Valle
`;

/**
 * The name comes last because it can contain spaces, as in "Banca della Valle".
 */
const ROW = /^(\d+) (\d+) ([\d,]+) (\w+) (\S+) (.+)$/;

export const firstInvitations = (): StoredInvitation[] => [
  ...oxelRows().flatMap(invitationsTo),
  {
    id: 1901,
    boxId: 1,
    groupIds: [12],
    fromId: 1,
    email: 'ospite@vontrel.example',
    name: 'Ospite',
    key: 'invito',
  },
  ...lines(rows).map((row) => {
    // The `!` relies on each line matching `ROW`: for another line, `exec` returns null and this
    // throws. "11,14" becomes `[11, 14]`.
    const [, id, boxId, groupIds, from, email, name] = ROW.exec(row)!;
    return {
      id: Number(id),
      boxId: Number(boxId),
      groupIds: groupIds.split(',').map(Number),
      fromId: idOf(from),
      email,
      name,
    };
  }),
];
