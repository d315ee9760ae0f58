/*
 * Serves one day of a simulated production line as three lists chosen by the URL: runs, the stops
 * between them, and alarms. Nothing is stored: each request recomputes the day's runs, derives the
 * chosen list from them, cuts it off at the current second and shapes it into records for
 * `listed`.
 */
import type { RilvanoRecord } from '../../../src/contract/machines';
import { entries, lines, pickAt } from '../../data/many';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { askedApp } from '../boxes/asked-app';
import { Run, clockTime, dayNumber, lastSecond, runsOn, timeOn } from './work-day';

const PRODUCTION = 102;

/**
 * `secondsPerPart` also seeds the run lengths in `runsOn`, so changing it moves the ends of runs
 * and thus the stops.
 */
const pace = { runs: 150, secondsPerPart: 60, programs: entries('Ante cucina, Fianchi, Ripiani, Cassetti') };

const stations = entries('RV1 Carico, RV2 Squadratura, RV3 Bordatura, RV4 Foratura, RV5 Scarico');

const alarms = lines(`
  A012 | Aspirazione insufficiente
  A104 | Pezzo non rilevato all’ingresso
  A117 | Colla sotto temperatura
  A230 | Riparo aperto
  A305 | Bordo esaurito: cambiare la bobina prima di ripartire e controllare la taglierina`);

/** Production, alarms and stops of the production line "Rilvano" on one day. */
export const rilvanoRequests: Requests = {
  signedIn: {
    'GET morvik/rilvano/list/:list': ({ user, params, query }) => {
      const { box } = askedApp(user, query, ['28']);
      const spansOf = Object.hasOwn(lists, params.list)
        ? lists[params.list]
        : refuse('Questo elenco non esiste.', "This list doesn't exist.");
      // A missing date becomes the text "undefined", which sorts after today, so `runsOn` finds no
      // shifts and the list is empty.
      const day = String(query['init_date']);
      const until = lastSecond(day);
      // Filtering has to follow `spansOf`: the stop going on now ends at the start of a run that
      // is still to come.
      const records = spansOf(box.id === PRODUCTION ? runsOn(day, pace) : [])
        .filter(({ start }) => start <= until)
        .map(({ index, start, end, ...details }) => {
          // A run or stop that still lasts has no end yet.
          const isOver = end <= until;
          // Record numbers stay unique across days while a day has at most 1000 runs: index 3 on
          // 2026-03-05, day 517, gives 517003.
          return {
            NR_RECORD: dayNumber(day) * 1000 + index,
            MACCHINA: pickAt(index)(stations),
            DATA_INIZIO: timeOn(day, start),
            DATA_FINE: isOver ? timeOn(day, end) : '',
            ...details,
            ...(params.list === 'stop' && { TEMPO_FER: isOver ? clockTime(end - start) : '' }),
          };
        });
      const { rows: items, total } = listed<RilvanoRecord>(records, query);
      return { items, total };
    },
  },
};

/** A run or stop, with those fields of its record that depend on the list. */
type Period = Pick<Run, 'index' | 'start' | 'end'> & Partial<RilvanoRecord>;

/**
 * Each function needs the day's complete runs, because `stopsBetween` uses a run's index as its
 * position. Stops take the index of the run after them, so they begin at 1, and only odd ones
 * become alarms. Stop 9 gets F03 (9 % 7 = 2) and RV-2205 (9 % 5 = 4).
 */
const lists: Record<string, (runs: readonly Run[]) => Period[]> = {
  production: (runs) =>
    runs.map(({ index, start, end, program }) => ({
      index,
      start,
      end,
      COD_ALLARME: '',
      DESCRIZIONE: program,
    })),

  alarm: (runs) =>
    stopsBetween(runs)
      .filter(({ index }) => index % 2)
      .map((stop) => {
        const [COD_ALLARME, DESCRIZIONE] = pickAt(stop.index)(alarms).split(' | ');
        return { ...stop, COD_ALLARME, DESCRIZIONE };
      }),

  stop: (runs) =>
    stopsBetween(runs).map((stop) => ({
      ...stop,
      COD_FERMO: `F0${1 + (stop.index % 7)}`,
      MATRICOLA: `RV-${2201 + (stop.index % stations.length)}`,
    })),
};

/** Returns the stops: the line stands still from the end of one run to the start of the next. */
const stopsBetween = (runs: readonly Run[]): Period[] =>
  runs.slice(1).map(({ index, start }) => ({ index, start: runs[index - 1].end, end: start }));
