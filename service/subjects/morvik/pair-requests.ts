/*
 * Presents the "on" and "off" records of operators on a day, for all operators or for one.
 * `groupsOn` gathers pairs and leftover records by operator, kind of work and station, and both
 * handlers build their answers from these groups. The first returns each group as an item; the
 * second merges the groups with the same title across stations. Stored records are read here but
 * not changed.
 */
import type { Language } from '../../../src/contract/basics';
import type {
  MorvikOnOffDay,
  MorvikOnOffPair,
  MorvikOnOffWork,
  MorvikPairedRecord,
  MorvikSingleRecord,
} from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { groupedBy } from '../../data/grouped-by';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { operatorByKey } from './asked';
import type { StoredJob } from './data';
import { Pair, isValidated, pairSeconds, pairsOn, switchOf, unmatchedOn } from './pairs';
import { isChecked, jobRecord, namesOf, stateOf } from './records';
import { lengthText } from './work-time';
import { operatorWith, orderWith, stationWith, userSwitches } from './workshop';

/** "On" and "off" records of operators, in pairs from which a supervisor can make jobs. */
export const pairRequests: Requests<AskingApp> = {
  signedIn: {
    'GET list/users/on-off/hours/:day/per-machine': ({ box, params: { day }, language }): MorvikOnOffDay => {
      const groups = groupsOn(box.id, day);
      // An operator can have several groups but appears once in this list. The ids are sorted as
      // text.
      const users = [...new Set(groups.map(({ userId }) => userId))].sort();
      // The earliest record lends its id to the item. It exists, since a group has at least one
      // record.
      return {
        items: groups.map(({ userId, stationId, title, pairs, unmatched }) => ({
          id: String(idsOf(pairs, unmatched)[0]),
          user_id: userId,
          user_name: nameOf(userId),
          operation_map_title: title,
          station_name: stationWith.get(stationId)!.name,
          is_user_on_off_validated: areValidated(pairs, unmatched),
          ids: idsOf(pairs, unmatched),
          data: pairs.map(pairRecord),
          ...warningOf(unmatched, language),
          data_not_matched: unmatched.map(singleRecord),
        })),
        users: users.map((userId) => ({ user_id: userId, user_name: nameOf(userId) })),
      };
    },

    'GET list/user/:user/on-off/hours/:day/per-machine': ({ box, params, language }): MorvikOnOffWork[] => {
      const { userId } = operatorByKey(params.user);
      const groups = groupsOn(box.id, params.day).filter((group) => group.userId === userId);
      // Work of one kind at two stations gives one entry with two rows in `data`.
      return [...groupedBy(groups, ({ title }) => title)].map(([title, stations]) => {
        // The raw records, the overall validation and the warning cover all stations of the entry,
        // so a single missing end at one station puts the warning on the whole entry.
        const unmatched = stations.flatMap((group) => group.unmatched);
        const pairs = stations.flatMap((group) => group.pairs);
        return {
          data: stations.map((group) => ({
            station_name: stationWith.get(group.stationId)!.name,
            is_user_on_off_validated: areValidated(group.pairs, group.unmatched),
            operation_map_title: title,
            data: group.pairs.map(pairRecord),
          })),
          actions: { operation_map_title: title },
          data_raw: recordsOf(pairs, unmatched).map((job) => jobRecord(job, language)),
          validatedAll: areValidated(pairs, unmatched),
          ...warningOf(unmatched, language),
        };
      });
    },
  },
};

/**
 * At least one of `pairs` and `unmatched` has an entry, because groups are made from found
 * records.
 */
interface Group {
  userId: string;
  stationId: string;
  title: string;
  pairs: Pair[];
  unmatched: StoredJob[];
}

/**
 * `switchOf` may find nothing, and `includes` is then false. Records that pass do have a switch,
 * which the assertions in `groupsOn` rely on.
 */
const isUsers = (job: StoredJob): boolean => userSwitches.includes(switchOf(job)!);

/** Groups the records of a day by operator, kind of work and station. */
function groupsOn(boxId: number, day: string): Group[] {
  // A pair is represented by its "on" record, so that record decides under which operator and
  // station the pair appears.
  const found = [
    ...pairsOn(boxId, day).map((pair) => ({ pair, job: pair.on })),
    ...unmatchedOn(boxId, day).map((job) => ({ pair: undefined, job })),
  ].filter(({ job }) => isUsers(job));
  // The key uses the `on` operation of the kind, not the record's own operation. A leftover "off"
  // record thus joins the pairs of the same kind.
  const groups = groupedBy(found, ({ job }) => [job.userId, switchOf(job)!.on, job.stationId].join(' '));
  return [...groups.values()].map((members) => {
    // Any member would do, as all of them share operator, kind of work and station.
    const [{ job }] = members;
    // The default `[]` makes `flatMap` skip members without a pair; exactly those are collected in
    // `unmatched`.
    return {
      userId: job.userId,
      stationId: job.stationId,
      title: switchOf(job)!.title,
      pairs: members.flatMap(({ pair = [] }) => pair),
      unmatched: members.filter(({ pair }) => !pair).map((member) => member.job),
    };
  });
}

/**
 * Throws for an unknown operator, so the `userId` of a grouped record must be in `operatorWith`.
 */
const nameOf = (userId: string): string => operatorWith.get(userId)!.name;

/**
 * Sorts a new array, so the lists of the group keep their order. Records with equal starts stay as
 * they were joined: an "on" record before its "off" record, and pairs before leftovers.
 */
const recordsOf = (pairs: readonly Pair[], unmatched: readonly StoredJob[]): StoredJob[] =>
  [...pairs.flatMap(({ on, off }) => [on, off]), ...unmatched].sort((one, other) => one.start - other.start);

const idsOf = (pairs: readonly Pair[], unmatched: readonly StoredJob[]): string[] =>
  recordsOf(pairs, unmatched).map(({ id }) => String(id));

/**
 * A pair is judged by its "on" record alone. Leftover records have no partner to make a job with,
 * so for them it is enough to be checked. Two empty lists would give true.
 */
const areValidated = (pairs: readonly Pair[], unmatched: readonly StoredJob[]): boolean =>
  pairs.every(({ on }) => isValidated(on)) && unmatched.every(isChecked);

/**
 * Returns an empty object instead of an undefined `warning`, so that spreading it adds no key.
 */
const warningOf = (unmatched: readonly StoredJob[], language: Language): { warning?: string } =>
  unmatched.length === 0
    ? {}
    : { warning: { it: 'Manca un inizio o una fine.', en: 'A start or an end is missing.' }[language] };

/**
 * Common part of paired and single records. An unknown order gives empty texts rather than an
 * error.
 */
const onOffRecord = (job: StoredJob) => ({
  id: String(job.id),
  operation_name: namesOf(job).operation_name,
  order_key: job.orderKey,
  order_num: orderWith.get(job.orderKey)?.code ?? '',
  article: orderWith.get(job.orderKey)?.article ?? '',
  station_id: job.stationId,
  user_id: job.userId,
});

const pairedRecord = (job: StoredJob): MorvikPairedRecord => ({
  ...onOffRecord(job),
  ...namesOf(job),
  start_time_raw: wallClock(job.start),
});

const singleRecord = (job: StoredJob): MorvikSingleRecord => ({
  ...onOffRecord(job),
  ...stateOf(job),
  start_time: wallClock(job.start),
});

function pairRecord(pair: Pair): MorvikOnOffPair {
  const { kind, on, off } = pair;
  const seconds = pairSeconds(pair);
  // Entries are read from the "off" record, so those of an "on" record don't show up here. Without
  // entry 6 the good pieces are 0.
  const { extra = {} } = off;
  // `operation_on_off` is the operation that a job made from the pair gets, converted from text to
  // a number.
  return {
    on: pairedRecord(on),
    off: pairedRecord(off),
    onOff: { operation_on_off: Number(kind.becomes), operation_map_title: kind.title },
    on_off_validate: isValidated(on),
    // Without `raw` the client offers no validation: a pair without duration can't become a job.
    ...(seconds > 0 && { raw: seconds }),
    duration: lengthText(seconds),
    extra: Object.entries(extra).map(([extra_info_id, value]) => ({ extra_info_id, value })),
    good_pcs: Number(extra[6] ?? 0),
  };
}
