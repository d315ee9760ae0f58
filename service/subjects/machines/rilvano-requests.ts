import type { RilvanoRecord } from '../../../src/contract/machines';
import { entries, lines } from '../../data/many';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { askedApp } from '../boxes/asked-app';
import { Run, dayNumber, hasBeen, runsOn, timeOn } from './work-day';

const HALL = 102;

const pace = { runs: 150, part: 60, programs: entries('Ante cucina, Fianchi, Ripiani, Cassetti') };

const stations = entries('RV1 Carico, RV2 Squadratura, RV3 Bordatura, RV4 Foratura, RV5 Scarico');

const alarms = lines(`
  A012 Aspirazione insufficiente
  A104 Pezzo non rilevato all’ingresso
  A117 Colla sotto temperatura
  A230 Riparo aperto
  A305 Bordo esaurito: cambiare la bobina prima di ripartire e controllare la taglierina`);

/** What the line "Rilvano" reports of a day. */
export const rilvanoRequests: Requests = {
  signedIn: {
    'GET morvik/rilvano/list/:list': ({ user, params, query }) => {
      const { box } = askedApp(user, query, ['28']);
      const recordsOf = Object.hasOwn(lists, params.list)
        ? lists[params.list]
        : refuse('Questo elenco non esiste.', 'There is no such list.');
      const day = String(query['init_date']);
      const records = recordsOf(day, box.id === HALL ? runsOn(day, pace) : []);
      const { rows: items, total } = listed(records.filter(hasBegun).map(untilNow), query);
      return { items, total };
    },
  },
};

const hasBegun = ({ DATA_INIZIO }: RilvanoRecord): boolean => hasBeen(DATA_INIZIO);

/** What still lasts has no end yet. */
const untilNow = (record: RilvanoRecord): RilvanoRecord =>
  hasBeen(record.DATA_FINE)
    ? record
    : { ...record, DATA_FINE: '', ...(record.TEMPO_FER && { TEMPO_FER: '' }) };

type List = (day: string, runs: readonly Run[]) => RilvanoRecord[];

const lists: Record<string, List> = {
  production: (day, runs) =>
    runs.map(({ index, start, end, program }) => ({
      ...recordOf(day, index, start, end),
      COD_ALLARME: '',
      DESCRIZIONE: program,
    })),

  alarm: (day, runs) =>
    stopsBetween(runs)
      .filter(({ index }) => index % 2)
      .map(({ index, start, end }) => {
        const [, code, text] = /^(\S+) (.+)$/.exec(alarms[index % alarms.length])!;
        return { ...recordOf(day, index, start, end), COD_ALLARME: code, DESCRIZIONE: text };
      }),

  stop: (day, runs) =>
    stopsBetween(runs).map(({ index, start, end }) => ({
      ...recordOf(day, index, start, end),
      COD_FERMO: `F${String(1 + (index % 7)).padStart(2, '0')}`,
      MATRICOLA: `RV-${2200 + (index % stations.length)}`,
      TEMPO_FER: timeOn('', end - start).trim(),
    })),
};

/** A line stands still from one run to the next. */
const stopsBetween = (runs: readonly Run[]): Pick<Run, 'index' | 'start' | 'end'>[] =>
  runs.slice(1).map(({ index, start }) => ({ index, start: runs[index - 1].end, end: start }));

const recordOf = (day: string, index: number, start: number, end: number) => ({
  NR_RECORD: dayNumber(day) * 1000 + index,
  MACCHINA: stations[index % stations.length],
  DATA_INIZIO: timeOn(day, start),
  DATA_FINE: timeOn(day, end),
});
