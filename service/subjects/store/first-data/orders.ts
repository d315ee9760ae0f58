/*
 * Expands a table of hand-written orders into `StoredOrder` records. Each row keeps its items and
 * its history as text, one line for each entry, and `firstOrders` parses both with a regular
 * expression. Ids are derived from the position of a row, and items derive theirs from the order.
 * Days are relative to the present one, so the orders stay recent whenever the data is built.
 */
import type { ItemProcessingStatus, OrderProcessingStatus } from '../../../../src/contract/orders';
import { dateOf, dayAt } from '../../../data/days';
import { lines } from '../../../data/many';
import { idOf } from '../../people/first-data/people';
import { itemStateId, orderStateId } from '../order-states';
import type { StoredOrder } from '../orders';

/**
 * Seller of all these orders, the same id that `food.ts` uses for products without a seller of
 * their own.
 */
const ORTO = 61;

interface OrderRow {
  /**
   * Short key of a person, which `idOf` turns into an id.
   */
  buyer: string;
  /**
   * Day of delivery as text, counted like the days in `history`: the order with "-3" was delivered
   * on day -3.
   */
  due: string;
  /**
   * Id of the box, 9 if left out.
   */
  box?: number;
  /** Ordered items, a line for each: `quantity price state title (producer): comment`. Producer and comment are optional. */
  itemLines: string;
  /** Former and present states of the order, a line for each: `day time state comment`. Days count from today. */
  history: string;
}

/** Newest first. There is an order in every state. */
const rows: OrderRow[] = [
  {
    buyer: 'lorenzo',
    due: '1',
    itemLines: `
      1 27.00 ITEM_CREATED Cassetta della settimana, 8 kg
      2 5.50 ITEM_CREATED Miele di castagno, vasetto da 250 g (Le api di Irene)`,
    history: `0 07:12 CREATED Se non apro sono dietro un airone. Il muretto va benissimo.`,
  },
  {
    buyer: 'beatrice',
    due: '1',
    itemLines: `
      1 18.00 ITEM_PACKAGED Cassetta della settimana, 5 kg
      1 7.80 ITEM_DELIVERED_TO_CO Formaggella di capra, 300 g (Malga Bruseda): Ha sessantadue giorni, non sessanta. Non lo diciamo a nessuno.
      3 2.40 ITEM_CREATED Zucca mantovana, 1 kg`,
    history: `
      -1 21:05 CREATED
      0 06:40 IN_PREPARATION La zucca più bella se l’è presa una signora. Ne cerco una simpatica.`,
  },
  {
    buyer: 'anna',
    due: '0',
    itemLines: `
      2 38.00 ITEM_PACKAGED Cassetta della settimana, 12 kg
      4 9.80 ITEM_PACKAGED Miele di castagno, vasetto da 500 g (Le api di Irene): In cima. Se sta sotto, lo scopriamo tutti.
      1 12.50 ITEM_PACKAGED Formaggio d’alpeggio dell’estate scorsa, stagionato finché abbiamo resistito, 500 g (Malga Bruseda)
      2 4.50 ITEM_NOT_AVAILABLE Caprino fresco, 150 g (Malga Bruseda): Le capre oggi avevano altro da fare.`,
    history: `
      -2 19:30 CREATED È per la festa dell’officina. Mangiano come falegnami.
      -1 08:10 IN_PREPARATION
      0 06:55 READY_FOR_TRANSIT Tre colli. Quello che profuma è il formaggio.`,
  },
  {
    buyer: 'carla',
    due: '0',
    itemLines: `
      1 9.50 ITEM_PACKAGED Cassetta per la minestra, 3 kg
      1 5.20 ITEM_PACKAGED Pane di segale, 750 g`,
    history: `
      -2 12:00 CREATED Please ring twice, the bell is shy.
      -1 08:30 IN_PREPARATION
      -1 17:45 READY_FOR_TRANSIT
      0 07:20 IN_TRANSIT Partito alle sette e venti, con il gallo che salutava.`,
  },
  {
    buyer: 'anna',
    due: '-3',
    box: 901,
    itemLines: `
      1 27.00 ITEM_PACKAGED Cassetta della settimana, 8 kg
      1 8.80 ITEM_PACKAGED Stracchino, 400 g (Malga Bruseda)`,
    history: `
      -5 20:15 CREATED
      -4 09:00 IN_PREPARATION
      -4 16:30 READY_FOR_TRANSIT
      -3 07:30 IN_TRANSIT
      -3 10:05 DELIVERED Consegnato ad Anna. Lo stracchino non ha visto il frigorifero.`,
  },
  {
    buyer: 'bruno',
    due: '-1',
    itemLines: `
      1 14.50 ITEM_PACKAGED Patate di collina a pasta gialla, sacco da 10 kg
      2 3.10 ITEM_PACKAGED Farina per polenta, 1 kg`,
    history: `
      -3 18:20 CREATED
      -2 08:45 IN_PREPARATION
      -2 15:00 READY_FOR_TRANSIT
      -1 07:30 IN_TRANSIT
      -1 11:40 UNDELIVERED Strada chiusa per la festa del patrono. Si riprova dopo la banda.`,
  },
  {
    buyer: 'claudio',
    due: '-4',
    itemLines: `1 9.50 ITEM_CANCELLED Carote di sabbia, sacco da 5 kg: Tornate a casa. Le ha prese l’asino, a prezzo pieno.`,
    history: `
      -6 13:10 CREATED
      -5 09:15 IN_PREPARATION
      -5 14:20 READY_FOR_TRANSIT
      -4 07:30 IN_TRANSIT
      -4 09:50 REFUSED Le voleva dritte. Gli ho spiegato la sabbia, senza successo.`,
  },
  {
    buyer: 'elena',
    due: '-5',
    itemLines: `2 7.80 ITEM_CANCELLED Formaggella di capra, 300 g (Malga Bruseda)`,
    history: `
      -7 10:00 CREATED
      -6 08:20 IN_PREPARATION
      -6 15:10 READY_FOR_TRANSIT
      -5 07:30 IN_TRANSIT
      -5 12:15 OUR_FAULT Consegnata ad Alzano invece che ad Albino. Ad Alzano ringraziano.`,
  },
  {
    buyer: 'lorenzo',
    due: '-6',
    itemLines: `1 27.00 ITEM_PACKAGED Cassetta della settimana, 8 kg`,
    history: `
      -9 07:05 CREATED
      -8 08:30 IN_PREPARATION
      -8 16:00 READY_FOR_TRANSIT
      -7 07:30 IN_TRANSIT
      -7 09:10 USER_NOT_PRESENT In casa solo il gatto, che non firma.
      -6 07:30 IN_TRANSIT Secondo giro. Portato anche qualcosa per il gatto.
      -6 09:05 USER_NOT_PRESENT Il gatto ha gradito. Lorenzo era al lago, con il cavalletto.`,
  },
  {
    buyer: 'beatrice',
    due: '-20',
    itemLines: `
      1 18.00 CLOSED Cassetta della settimana, 5 kg
      1 15.50 CLOSED Olio nuovo del Sebino, bottiglia da 75 cl`,
    history: `
      -23 21:00 CREATED
      -22 08:15 IN_PREPARATION
      -21 15:30 READY_FOR_TRANSIT
      -20 07:30 IN_TRANSIT
      -20 10:20 DELIVERED
      -18 18:00 CLOSED Ha telefonato per dire che era tutto buono. Si può fare, sapete?`,
  },
  {
    buyer: 'anna',
    due: '-12',
    itemLines: `2 20.00 ITEM_CANCELLED Arance tarocco, cassetta da 10 kg`,
    history: `
      -14 23:48 CREATED
      -13 07:02 CANCELLED Ordinate due volte, a mezzanotte. Una volta bastava.`,
  },
];

/** Id of the newest order. Older orders have lower ids. */
const NEWEST = 8140;

export const firstOrders = (): StoredOrder[] =>
  rows.map(({ buyer, due, box = 9, itemLines, history }, index) => {
    // The first row gets 8140 and the eleventh 8130. A row inserted at the top therefore shifts
    // the ids of all the others.
    const id = NEWEST - index;
    return {
      id,
      buyer: idOf(buyer),
      seller: ORTO,
      boxId: box,
      due: dateOf(due),
      items: lines(itemLines).map((line, place) => {
        // The title is matched lazily, so it ends before the first parenthesis or colon from which
        // the rest of the line fits. "Formaggella di capra, 300 g (Malga Bruseda): Ha ..." is
        // split into title, producer and comment. A title that contains a colon and a space would
        // lose its end to the comment. Missing parts become empty strings.
        const [, qty, price, state, product_title, maker = '', status_comment = ''] =
          /^(\d+) ([\d.]+) ([A-Z_]+) (.+?)(?: \((.+)\))?(?:: (.+))?$/.exec(line)!;
        // The cast checks nothing: a misspelled state in the table isn't reported by the compiler.
        const status_name = state as ItemProcessingStatus;
        // Prices become whole cents, 27.00 giving 2700, and rounding removes the small errors of
        // floating-point multiplication. Item ids leave room for ten items: order 8139 uses 81390
        // to 81399, and an eleventh would get 81400, the id of the first item of order 8140.
        return {
          id: id * 10 + place,
          order_id: id,
          product_title,
          provider_title: 'Orto Frandoli',
          provider_display_name: maker,
          unit_price: Math.round(Number(price) * 100),
          qty: Number(qty),
          status_id: itemStateId(status_name),
          status_name,
          status_comment,
        };
      }),
      history: lines(history).map((line) => {
        // The day may have a minus sign, and the comment may be missing: "-1 21:05 CREATED" gives
        // an empty one. Any other shape makes `exec` return null and the destructuring throw.
        const [, day, time, state, comment = ''] = /^(\S+) (\S+) ([A-Z_]+) ?(.*)$/.exec(line)!;
        const status = state as OrderProcessingStatus;
        // Entries keep the order of their lines, from old to new, so the last one is the present
        // state of the order.
        return { status_id: orderStateId(status), status, created_on: dayAt(day, time), comment };
      }),
    };
  });
