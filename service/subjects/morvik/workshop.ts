import { lines } from '../../data/many';

const table = (text: string): string[][] =>
  lines(text).map((line) => line.split('|').map((cell) => cell.trim()));

/** Jobs refer to an operator by this id: the digit 1, followed by the operator's number. */
export const userIdOf = (uId: string): string => `1${uId}`;

/** Number and name of each operator. */
export const operators = table(`
  21 | Elia Longhi
  22 | Sara Bonetti
  23 | Piero Zanchi
  24 | Milena Corti
  25 | Youssef Amrani
  26 | Gloria Pesenti
  27 | Irina Popescu
  28 | Dario Mazzoleni
  29 | Fabio Capelli
  30 | Noemi Arrigoni
  31 | Sandro Valsecchi
  32 | Ousmane Diop`).map(([uId, name]) => ({ uId, userId: userIdOf(uId), name }));

export const stations = table(`
  11 | Sezionatrice
  12 | Bordatrice
  13 | Foratrice
  14 | Centro di lavoro
  15 | Pressa
  16 | Levigatrice
  17 | Linea di montaggio
  18 | Collaudo`).map(([id, name]) => ({ id, name }));

/**
 * Operations in the order in which a product passes through them: id, name, and the keys of `Extra` that they ask for.
 */
const work = table(`
  20 | TAGLIO
  21 | BORDATURA
  22 | FORATURA
  23 | FRESATURA
  24 | PRESSATURA
  25 | LEVIGATURA
  26 | MONTAGGIO
  66 | CONTEGGIO PEZZI | 1 2 3 6 7
  67 | CERNITA | 3 4 8 9
  68 | SCARICO MATERIALE | 3 11
  70 | ATTREZZAGGIO
  72 | ASSEMBLAGGIO | 1 6
  80 | INTERVENTO SU ALLARME`);

const tests = table(`
  7101 | VASCA
  7102 | SCARICO
  7103 | RACCORDO
  7104 | BORDO DEL PIANO`);

/** Work that is recorded by an "on" and an "off" operation. `becomes` is the operation of the job made from them. */
export interface Switch {
  readonly on: string;
  readonly off: string;
  readonly becomes: string;
  readonly title: string;
  /** Details that are recorded with the "off" operation, as keys of `Extra`. */
  readonly counts?: readonly string[];
}

export const userSwitches: readonly Switch[] = [
  { on: '7010', off: '7011', becomes: '70', title: 'ATTREZZAGGIO' },
  { on: '7020', off: '7021', becomes: '72', title: 'ASSEMBLAGGIO', counts: ['1', '6'] },
  { on: '81', off: '82', becomes: '80', title: 'INTERVENTO SU ALLARME' },
];

export const machineSwitch: Switch = {
  on: '62',
  off: '69',
  becomes: '62',
  title: 'PRODUZIONE',
  counts: ['1'],
};

export interface Operation {
  readonly id: string;
  readonly name: string;
  /** Details that the operation asks for besides the hours, as keys of `Extra`. */
  readonly entries: readonly string[];
  /** Whether the operation is a test of a product. Its records don't count as working time. */
  readonly isTest?: boolean;
}

export const ROBOT: Operation = { id: '7200', name: 'CICLO ROBOT', entries: [] };

export const operations: readonly Operation[] = [
  ...work.map(([id, name, entries = '']) => ({ id, name, entries: entries.split(' ').filter(Boolean) })),
  ...[machineSwitch, ...userSwitches].flatMap(({ on, off, title, counts = [] }) => [
    { id: on, name: `${title} ON`, entries: [] },
    { id: off, name: `${title} OFF`, entries: counts },
  ]),
  ...tests.map(([id, name]) => ({ id, name, entries: ['5'], isTest: true })),
  ROBOT,
];

export const orders = table(`
  800417 | OP-26-0417 | ANTA-600-ROV | Anta rovere spazzolato 600 | 1400
  800418 | OP-26-0418 | FIANCO-720 | Fianco libreria 720 | 1200
  800421 | OP-26-0421 | TOP-ISOLA | Piano cucina per isola | 1900
  800425 | OP-26-0425 | CASS-H140 | Cassetto H140 con guide | 2400
  800430 | OP-26-0430 | RIP-564 | Ripiano noce 564 | 1500
  800433 | OP-26-0433 | TEST-HOTEL | Testiera hotel imbottita | 1350
  800436 | OP-26-0436 | MOD-NOCE-12 | Modulo Teatro Comunale | 1800
  800440 | OP-26-0440 | BASE-LAV | Base lavello con vasca | 1600
  800444 | OP-26-0444 | ANTA-450-LAC | Anta laccata 450 | 3000
  800447 | OP-26-0447 | GRAD-FRAS | Gradino frassino | 1250
  800451 | OP-26-0451 | PANN-ACU | Pannello acustico R&D | 2100`).map(
  ([key, code, article, descr, requested]) => ({ key, code, article, descr, requested: Number(requested) }),
);

const byId = <Row extends { id: string }>(rows: readonly Row[]) => new Map(rows.map((row) => [row.id, row]));

export const operationWith = byId(operations);
export const stationWith = byId(stations);
export const operatorWith = byId(operators.map((operator) => ({ ...operator, id: operator.userId })));
export const orderWith = byId(orders.map((order) => ({ ...order, id: order.key })));
