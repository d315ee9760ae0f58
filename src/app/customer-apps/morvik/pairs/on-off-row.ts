import type {
  MorvikOnOffGroup,
  MorvikOnOffPair,
  MorvikOnOffWork,
  MorvikPairedRecord,
  MorvikSingleRecord,
} from '../../../../contract/morvik';

/**
 * Records of when an operator started ("on") and ended ("off") one kind of work at one station. A list about a single
 * operator leaves out the operator.
 */
export type OnOffGroup = Omit<MorvikOnOffGroup, 'user_id' | 'user_name'> & { user_name?: string };

type ShownRecord = Pick<MorvikPairedRecord, 'id'> & Partial<MorvikPairedRecord & MorvikSingleRecord>;

export interface OnOffRow {
  readonly id: string;
  /** Set if this row is the heading of a group. */
  readonly group?: OnOffGroup;
  /** The "on" and the "off" record of a pair, or a single record without a partner. Empty in a heading. */
  readonly records: readonly ShownRecord[];
  readonly pair?: MorvikOnOffPair;
  /** Set if this row is a single record without a partner. */
  readonly single?: MorvikSingleRecord;
  /** Name of the operator, if the list has several. It distinguishes rows with the same times. */
  readonly operator?: string;
}

/** Identifies a pair, even after the list was loaded again. */
export const keyOf = ({ on, off }: Partial<MorvikOnOffPair>): string => `${on?.id}-${off?.id}`;

/** The rows of a group: its heading, the pairs, and the records without a partner. */
export const rowsOf = (group: OnOffGroup): OnOffRow[] => [
  { id: `group-${group.id}`, group, records: [] },
  ...(group.data ?? []).map((pair) => ({
    id: keyOf(pair),
    pair,
    records: [pair.on, pair.off].filter((record) => record !== undefined),
    operator: group.user_name,
  })),
  ...(group.data_not_matched ?? []).map((record) => ({
    id: record.id,
    single: record,
    records: [record],
    operator: group.user_name,
  })),
];

/**
 * Groups an operator's "on" and "off" records of a day by kind of work and station. If there is a warning about a kind
 * of work, only the first of its groups displays it.
 */
export const groupsOf = (day: readonly MorvikOnOffWork[]): OnOffGroup[] =>
  day.flatMap(({ data = [], warning }, kind) => {
    const withPairs = data.filter((station) => station.data?.length > 0);
    return (withPairs.length > 0 ? withPairs : data.slice(0, 1)).map((station, place) => ({
      ...station,
      id: `${kind}-${place}`,
      ...(place === 0 && { warning }),
    }));
  });
