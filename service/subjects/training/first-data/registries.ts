import type { ForgeAppChoice, RegistryModule, RegistryType, Shop } from '../../../../src/contract/training';
import { dayAt } from '../../../data/days';
import { pickAt } from '../../../data/many';
import { once } from '../../../data/once';
import type { RegistryField, StoredRegistry, StoredRegistryItem, StoredRole } from '../data';
import type { CategoryTitle } from './doc-types';
import { colleagues, visitors } from './people';
import { ROLE_OF_TWELVE, jobs, withFurtherRoles } from './roles';
import { artPieces, buildingParts } from './things';

interface RegistryRow {
  boxId: number;
  registryType: RegistryType;
  modules: RegistryModule[];
  fields: Record<string, RegistryField>;
  newItemLabel: string;
  /** Name of the last imported sheet. All were imported twelve days ago. */
  lastSheet?: string;
  /** Shops that the items belong to. The first one is linked to the box itself. */
  shops?: Shop[];
  roles: string[];
  /** Titles of roles such as teams and shifts, by the title of their kind. */
  groups?: Record<string, string[]>;
  items: (around: { roleIds: number[] }) => Omit<StoredRegistryItem, 'id' | 'boxId' | 'shopId'>[];
  /**
   * `size` is the number of documents in the category, `ofFirstItem` how many of them belong to the first item of the
   * registry, and `members` the right that the group of members has.
   */
  categories: { title: CategoryTitle; size: number; ofFirstItem?: number; members?: 'VIEW' | 'MODIFY' }[];
  /** Target coverages in percent, assigned to the doc types in turn. 0: no target. */
  targets: number[];
}

/** Apps that can show 3D models, for registries of things. */
const modelApps: NonNullable<ForgeAppChoice['apps']> = [
  { id: 1, title: 'Vontrel 3D' },
  { id: 2, title: 'Studio Moretti 3D' },
];

const taxCode: RegistryField = { label: 'Codice fiscale', required: true };

const people: RegistryRow['fields'] = {
  tax_code: taxCode,
  company: { label: 'Azienda' },
  department: { label: 'Reparto' },
  hired_on: { label: 'Assunto il', type: 'date' },
  badge: { label: 'Matricola', type: 'hidden' },
};

export const registryRows: RegistryRow[] = [
  // A school for safety at work, in the context "Corso antincendio".
  {
    boxId: 501,
    registryType: 'EMPLOYEE',
    modules: ['shop', 'mansione', 'designation', 'contract_types', 'group', 'stats'],
    fields: people,
    newItemLabel: 'Nuovo allievo',
    lastSheet: 'Allievi.xlsx',
    shops: [
      { id: 1, ref_id: 'BG01', title: 'Bergamo, via Tasso' },
      { id: 2, ref_id: 'BG02', title: 'Bergamo, stazione' },
      { id: 3, ref_id: 'TRV', title: 'Treviglio' },
      { id: 4, ref_id: 'DAL', title: 'Dalmine' },
      { id: 5, ref_id: 'LOV', title: 'Lovere' },
      { id: 6, ref_id: 'CLU', title: 'Clusone' },
      { id: 7, ref_id: 'ZOG', title: 'Zogno' },
      { id: 8, ref_id: 'ROM', title: 'Romano di Lombardia' },
    ],
    roles: jobs,
    groups: {
      'Squadre di emergenza': ['Squadra antincendio', 'Squadra di primo soccorso', 'Squadra di evacuazione'],
      'Livelli di rischio': ['Rischio basso', 'Rischio medio', 'Rischio alto'],
      Turni: ['Turno di giorno', 'Turno di notte'],
    },
    items: (around) => visitors(400, around),
    categories: [
      { title: 'Formazione obbligatoria', size: 1100, ofFirstItem: 300, members: 'VIEW' },
      { title: 'Antincendio ed emergenze', size: 1000, members: 'MODIFY' },
      { title: 'Macchine e attrezzature', size: 500 },
      { title: 'Sorveglianza sanitaria', size: 400 },
    ],
    targets: [100, 0, 10, 50, 25],
  },
  // Employees of the joinery "Ferri Arredi", in the context "Sicurezza sul lavoro".
  {
    boxId: 103,
    registryType: 'EMPLOYEE',
    modules: ['mansione'],
    fields: { tax_code: taxCode, department: { label: 'Lavoro' } },
    newItemLabel: 'Nuovo collega',
    roles: ['Officina', 'Ufficio', 'Cantiere'],
    items: colleagues,
    categories: [
      { title: 'Dispositivi di protezione', size: 130, members: 'MODIFY' },
      { title: 'Formazione obbligatoria', size: 90, members: 'VIEW' },
      { title: 'Sorveglianza sanitaria', size: 50 },
    ],
    targets: [100],
  },
  // Fork-lift drivers of a whole province, in the context "Rinnovi".
  {
    boxId: 2802,
    registryType: 'EMPLOYEE',
    modules: ['shop', 'mansione', 'contract_types', 'stats'],
    fields: people,
    newItemLabel: 'Nuovo carrellista',
    lastSheet: 'Carrellisti.xlsx',
    shops: [
      { id: 11, ref_id: 'SER', title: 'Deposito di Seriate' },
      { id: 12, ref_id: 'ORI', title: 'Deposito di Orio' },
      { id: 13, ref_id: 'STE', title: 'Deposito di Stezzano' },
    ],
    roles: ['Carrellista', 'Capo magazzino', 'Gruista'],
    items: (around) => visitors(5000, around),
    categories: [
      { title: 'Macchine e attrezzature', size: 5000, members: 'MODIFY' },
      { title: 'Sorveglianza sanitaria', size: 1200, members: 'VIEW' },
    ],
    targets: [100, 90, 80],
  },
  // Stained-glass windows and their designs, in the context "Vetrate".
  {
    boxId: 2602,
    registryType: 'ARTPIECE',
    modules: ['shop', 'mansione', 'stats'],
    fields: { author: { label: 'Autore' }, technique: { label: 'Tecnica' }, room: { label: 'Sala' } },
    newItemLabel: 'Nuova opera',
    lastSheet: 'Inventario.xls',
    shops: [
      { id: 21, ref_id: 'VILLA', title: 'Villa Olmi' },
      { id: 22, ref_id: 'SARNICO', title: 'Deposito di Sarnico' },
    ],
    roles: ['Da restaurare', 'In restauro', 'Esposta'],
    items: artPieces,
    categories: [
      { title: 'Schede e rilievi', size: 240, members: 'VIEW' },
      { title: 'Restauri', size: 90 },
    ],
    targets: [100],
  },
  // A building site, in the context "Cascina Rosa".
  {
    boxId: 702,
    registryType: 'PROJECT',
    modules: ['shop', 'mansione', 'stats'],
    fields: { place: { label: 'Luogo' }, ends_on: { label: 'Consegna', type: 'date' } },
    newItemLabel: 'Nuova parte',
    shops: [{ id: 31, ref_id: 'ROSA', title: 'Cascina Rosa' }],
    roles: ['Da fare', 'In corso', 'Finito'],
    items: buildingParts,
    categories: [{ title: 'Schede e rilievi', size: 60, members: 'MODIFY' }],
    targets: [80, 0, 95],
  },
];

export const firstRegistries = (): StoredRegistry[] =>
  registryRows.map((row) => {
    const { boxId, registryType, modules, fields, newItemLabel, shops = [], lastSheet } = row;
    return {
      boxId,
      registryType,
      modules,
      fields,
      newItemLabel,
      shops,
      listMansione: rolesOf(row),
      roleKinds: roleKindsOf(row),
      lastImport: lastSheet
        ? { file_name: lastSheet, created_on: dayAt('-12', '09:20') }
        : { file_name: '', created_on: '' },
      // Ids of the groups of administrators and of members, which every box has from the start.
      groupIds: [boxId * 10, boxId * 10 + 1],
      modelApps: registryType === 'EMPLOYEE' ? {} : { default_app: modelApps[0], apps: modelApps },
    };
  });

export const firstRegistryItems = once((): StoredRegistryItem[] =>
  registryRows
    .flatMap((row) => {
      const shopIds = (row.shops ?? []).map(({ id }) => id);
      const roles = rolesOf(row);
      const roleIds = roles
        .filter(({ title, kindId }) => !kindId && title !== ROLE_OF_TWELVE)
        .map(({ id }) => id);
      const items = row.items({ roleIds }).map((item, index) => ({
        ...item,
        boxId: row.boxId,
        shopId: shopIds.length > 0 ? pickAt(index)(shopIds) : undefined,
      }));
      return withFurtherRoles(items, roles);
    })
    .map((item, index) => ({ ...item, id: 50_001 + index })),
);

const roleKindsOf = (row: RegistryRow): StoredRegistry['roleKinds'] =>
  Object.keys(row.groups ?? {}).map((title, index) => ({
    id: 40_001 + 10 * registryRows.indexOf(row) + index,
    title,
  }));

const rolesOf = (row: RegistryRow): StoredRole[] =>
  [
    ...row.roles.map((title) => ({ title, type: 'MANSIONE' as const })),
    ...roleKindsOf(row).flatMap((kind) =>
      row.groups![kind.title].map((title) => ({ title, type: 'GROUP' as const, kindId: kind.id })),
    ),
  ].map((role, index) => ({ id: 41_001 + 100 * registryRows.indexOf(row) + index, ...role }));
