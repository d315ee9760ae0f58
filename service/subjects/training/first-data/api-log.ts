import { dayAt } from '../../../data/days';
import { entries, many } from '../../../data/many';
import { names } from '../../people/first-data/crowd';
import type { StoredLogEntry } from '../data';
import { firstDocTypes } from './categories';
import { taxCode } from './people';

/** Surnames that nobody in a registry has. */
const surnames = entries(`
  Adeyemi, Andersson, Benali, Dragomir, El Amrani, Fernandes, Haddad, Kovač, Mbaye, Nowak, Petrescu, Rahman, Shehu,
  Tran, Van der Meer, Weber, Yilmaz`);

/** Number of people in each log entry, taken in turn. */
const counts = [1, 2, 1, 40, 1, 3, 0, 1, 5];

/** 130 entries, enough for three pages, in the context "Corso antincendio". */
export const firstApiLog = (): StoredLogEntry[] => {
  const types = firstDocTypes().filter(({ context_id }) => context_id === 501);
  return many(130, (pick, index) => ({
    id: 90_001 + index,
    boxId: 501,
    course_id: pick(types).id,
    created_on: dayAt(String(index - 130), `0${index % 10}:${10 + (index % 47)}`),
    json_output: many(pick(counts), (_, turn) => {
      const at = index * 7 + turn;
      const [first_name, last_name] = [names[at % names.length].name, surnames[at % surnames.length]];
      return { first_name, last_name, cf: taxCode(last_name, first_name, at) };
    }),
  }));
};
