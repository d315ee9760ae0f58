import type { StoredInvitation } from './model';
import { idOf } from './people';

/** Into single groups. A line for each: id, box, its groups, who has invited whom, and how he calls him. */
const rows = `
  1902 1 11,14 anna paolo.ghezzi@posta.example Paolo Ghezzi
`;

const ROW = /^(\d+) (\d+) ([\d,]+) (\w+) (\S+) (.+)$/;

export const furtherInvitations = (): StoredInvitation[] => [
  {
    id: 1901,
    boxId: 1,
    groupIds: [12],
    fromId: 1,
    email: 'ospite@vontrel.example',
    name: 'Ospite',
    key: 'invito',
  },
  ...rows
    .split(/\n+ */)
    .filter(Boolean)
    .map((row) => {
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
