/*
 * Defines the lists of simulated external apps and keeps their records in memory. The keys of
 * `lists` give the type `ListName`, so records and columns refer to the same set of lists. The
 * starting records come from `firstThings`, and `create` puts later ones in front of them.
 */
import { newId } from '../../data/kept';
import { Rows } from '../../data/rows';
import { firstThings } from './first-data';

export type ListName = keyof typeof lists;

export interface Column {
  readonly name: string;
  /** Type of the input field for this column. */
  readonly type: 'text' | 'date' | 'number' | 'tel';
}

/** A record in a list of a simulated external app. */
export interface ListedThing {
  readonly id: number;
  /** Folder of the app's pages, such as "showroom". */
  readonly place: string;
  readonly list: ListName;
  /** Values in the order of the list's columns. */
  readonly values: readonly string[];
}

const text = (name: string): Column => ({ name, type: 'text' });
const day = (name: string): Column => ({ name, type: 'date' });
const phone: Column = { name: 'Telefono', type: 'tel' };
const amount: Column = { name: 'Importo', type: 'number' };
const subject = text('Oggetto');
const customer = text('Cliente');

/**
 * `satisfies` checks each entry without widening the keys to `string`; a plain type annotation
 * would make `ListName` accept any text.
 */
export const lists = {
  campaigns: { title: 'Campagne', columns: [text('Nome'), text('Canale'), day('Invio')] },
  customers: { title: 'Clienti', columns: [text('Nome'), text('Città'), phone] },
  estimates: { title: 'Preventivi', columns: [subject, customer, amount] },
  contracts: { title: 'Contratti', columns: [subject, customer, day('Scadenza')] },
  invoices: { title: 'Fatture', columns: [subject, customer, amount] },
  branches: { title: 'Filiali', columns: [text('Sede'), text('Indirizzo'), phone] },
  agents: { title: 'Procacciatori', columns: [text('Nome'), text('Zona'), phone] },
  settings: { title: 'Impostazioni', columns: [text('Voce'), text('Valore')] },
} satisfies Record<string, { title: string; columns: readonly Column[] }>;

/**
 * The first records are numbered by position, from 1, so inserting one in the starting data shifts
 * the ids after it.
 */
export const things = new Rows<ListedThing>(() =>
  firstThings().map((thing, index) => ({ id: index + 1, ...thing })),
);

/**
 * `values` has to follow the column order of `list`, because nothing here compares the two.
 */
export function create(place: string, list: ListName, values: readonly string[]): ListedThing {
  const thing = { id: newId(), place, list, values };
  things.addFirst(thing);
  return thing;
}
