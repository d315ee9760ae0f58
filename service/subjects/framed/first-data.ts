/*
 * Holds the starting records of the simulated apps as compact text and turns them into objects.
 * `firstThings` goes through folders, then lists, then lines, and splits each line into values,
 * which `valueOf` converts where a column holds a date. The result has no ids, because the caller
 * numbers the records by their position. The order of folders, lists and lines here therefore
 * decides the ids.
 */
import { dateOf } from '../../data/days';
import { lines } from '../../data/many';
import type { ListedThing } from './data';

type Lists = Partial<Record<ListedThing['list'], string>>;

/**
 * Used by two folders. Each use is parsed separately, so these five lines become ten records with
 * different ids.
 */
const customers = `
  Falegnameria Oldrati; Lovere; 035 960118
  Hotel Belvedere; Iseo; 030 980244
  Enoteca Al Ponte; Bergamo; 035 241907
  Studio dentistico Bianchi; Sarnico; 035 911350
  Panificio Sant’Anna; Alzano; 035 512266`;
const branches = `
  Bergamo; via Tasso 41; 035 224410
  Brescia; via San Faustino 8; 030 375512
  Milano; via Tortona 27; 02 8940113`;

/** Records at the start, by folder of the app's pages and by list. Dates are days relative to today. */
const places: Record<string, Lists> = {
  showroom: {
    campaigns: `
      Porte aperte del sabato; E-mail; -24
      Tavoli in rovere: prova dal vivo; Newsletter; -15
      Invito agli architetti; E-mail; -6
      Aperitivo tra i campioni; SMS; 4
      Nuove finiture a olio; Newsletter; 12`,
  },
  farm: {
    campaigns: `
      Ultime zucche dell’anno; SMS; -9
      Cassetta di prova a metà prezzo; E-mail; -3
      Arance di Ribera in arrivo; SMS; 2
      Visita all’orto con i bambini; Newsletter; 16`,
  },
  upsell: {
    campaigns: `
      Olio di cura a chi ha comprato un tavolo; E-mail; -20
      Sedie in coppia con il tavolo Sebino; E-mail; -8
      Lucidatura gratuita al secondo anno; SMS; 9`,
  },
  admin: {
    customers,
    estimates: `
      Testiere per 24 camere; Hotel Belvedere; 18400
      Scaffali per 900 bottiglie; Enoteca Al Ponte; 9750
      Banco vendita; Panificio Sant’Anna; 12300`,
    contracts: `
      Manutenzione degli arredi; Hotel Belvedere; 210
      Noleggio della sezionatrice; Falegnameria Oldrati; 95`,
    invoices: `
      Acconto testiere; Hotel Belvedere; 5520
      Arredi delle tre sale; Studio dentistico Bianchi; 21080`,
    branches,
    agents: `
      Ivana Locatelli; Valle Seriana; 347 5550142
      Piero Zanoletti; Lago d’Iseo; 333 5550178`,
  },
  operator: {
    customers,
    estimates: `
      Ante in tessuto; Studio dentistico Bianchi; 2150
      Riparazione di due cassetti; Enoteca Al Ponte; 180`,
    contracts: 'Assistenza per un anno; Studio dentistico Bianchi; 160',
    invoices: 'Riparazione in giornata; Panificio Sant’Anna; 240',
    branches,
    agents: 'Ivana Locatelli; Valle Seriana; 347 5550142',
  },
  estimates: {
    settings: `
      Validità di un preventivo; 30 giorni
      Sconto massimo senza conferma; 8 %
      Acconto all’ordine; 30 %
      Numero del prossimo preventivo; 2027/001`,
  },
  '': {
    settings: `
      Prima risposta; entro 4 ore
      Uscita del tecnico; entro 2 giorni lavorativi
      Chi risponde di notte; Officine Ruvano, 035 330021`,
  },
};

/**
 * Values are separated by a semicolon and a space, so they can't contain that pair themselves,
 * while colons and commas are kept. A line "Banco vendita; Panificio Sant’Anna; 12300" gives three
 * values, in the order of the columns in `lists`. The cast is needed because `Object.entries`
 * returns the keys as plain strings.
 */
export const firstThings = (): Omit<ListedThing, 'id'>[] =>
  Object.entries(places).flatMap(([place, lists]) =>
    Object.entries(lists).flatMap(([list, text]) =>
      lines(text).map((line) => ({
        place,
        list: list as ListedThing['list'],
        values: line.split('; ').map((value, column) => valueOf(list, column, value)),
      })),
    ),
  );

/**
 * Columns count from 0, so 2 is the third one: "Invio" of campaigns and "Scadenza" of contracts.
 * There "-15" becomes the date 15 days ago, whereas "9750" in the third column of estimates stays
 * an amount.
 */
const valueOf = (list: string, column: number, value: string): string =>
  ['campaigns', 'contracts'].includes(list) && column === 2 ? dateOf(value) : value;
