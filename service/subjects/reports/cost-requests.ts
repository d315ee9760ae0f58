/*
 * Lists, adds, changes and deletes the cost rows of a box. Reading needs access to the app only,
 * whereas the three writing requests all pass through `editableBox` first. The stored rows hold
 * just what users entered; `costRecord` works out the other figures anew for each answer.
 */
import type { CostReportForm, CostReportRow } from '../../../src/contract/reports';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { askedApp } from '../boxes/asked-app';
import { editableBoxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { amountIn, costRecord } from './cost-records';
import { StoredCost, costs } from './data';

const APP = ['26'];

/** Stands for a missing amount when sorting: lower than all others. */
const MISSING = Number.MIN_SAFE_INTEGER;

/** Amounts are strings, but have to be sorted by their value. */
const columns = Object.fromEntries(
  (
    [
      'production_cost_calculated',
      'production_cost_from_gamma',
      'diff',
      'diff_percentage',
      'last_price',
      'margin',
    ] as const
  ).map((name) => [name, (row: CostReportRow) => amountIn(row[name]) ?? MISSING]),
);

/** Costs, prices and margins of articles. */
export const costRequests: Requests = {
  signedIn: {
    'GET morvik/list/cost-reporting': ({ user, query }) => {
      const { box } = askedApp(user, query, APP);
      // The records are calculated before `listed` is called, because users can also sort by the
      // calculated columns.
      const records = costs.all.filter(({ boxId }) => boxId === box.id).map(costRecord);
      const { rows: items, total } = listed(records, query, { columns });
      return { items, total };
    },

    'POST morvik/cost-reporting': (ask) => {
      // The box and the fields are checked while the object is being built, so a refusal in either
      // leaves `costs` untouched.
      const cost = { id: newId(), boxId: editableBox(ask).id, ...givenCost(ask.fields) };
      costs.add(cost);
      return costRecord(cost);
    },

    'PUT morvik/cost-reporting/:id': (ask) =>
      costRecord(costs.change(storedCost(ask), givenCost(ask.fields))),

    'DELETE morvik/cost-reporting/:id': (ask) => {
      const stored = storedCost(ask);
      costs.remove((row) => row === stored);
    },
  },
};

const editableBox = ({ user, query }: SignedInAsk): StoredBox =>
  editableBoxFor(user, askedApp(user, query, APP).box.id);

/**
 * The id has to belong to the box of the request. A row of another box is answered like one that
 * was deleted, and so is an id that isn't a number, since `NaN` equals nothing.
 */
function storedCost(ask: SignedInAsk): StoredCost {
  const box = editableBox(ask);
  return (
    costs.all.find(({ id, boxId }) => id === Number(ask.params.id) && boxId === box.id) ??
    refuse('Questa riga non esiste più.', 'This row no longer exists.')
  );
}

/**
 * Only the article is mandatory. Amounts are kept as typed, without a check: a text that
 * `amountIn` can't read is stored too, and the figures based on it stay empty.
 */
const givenCost = (fields: Record<string, unknown>): CostReportForm => ({
  article: required(fields['article'], "Inserisci il nome dell'articolo.", 'Enter the name of the article.'),
  production_cost_calculated: String(fields['production_cost_calculated'] ?? '').trim(),
  last_price: String(fields['last_price'] ?? '').trim(),
  description: String(fields['description'] ?? '').trim(),
});
