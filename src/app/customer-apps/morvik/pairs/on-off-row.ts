import type {
  MorvikJob,
  MorvikOnOffGroup,
  MorvikOnOffPair,
  MorvikOnOffWork,
} from '../../../../contract/morvik';

/** What was done of one kind at one station. Whose it is need not be told where all of it is of one operator. */
export type OnOffGroup = Omit<MorvikOnOffGroup, 'user_id' | 'user_name'> & { user_name?: string };

export interface OnOffRow {
  readonly id: string;
  /** Of its heading. */
  readonly group?: OnOffGroup;
  /** "on" and "off", or the one that has no partner. */
  readonly records: readonly MorvikJob[];
  readonly pair?: MorvikOnOffPair;
  /** Where there are others as well: many begin and end at the same time. */
  readonly operator?: string;
}

/** Tells a pair from others, also once it has come anew. */
export const keyOf = ({ on, off }: Partial<MorvikOnOffPair>): string => `${on?.id}-${off?.id}`;

/** Its heading, the pairs, and what is left without a partner. */
export const rowsOf = (group: OnOffGroup): OnOffRow[] => [
  { id: `group-${group.id}`, group, records: [] },
  ...(group.data ?? []).map((pair) => ({
    id: keyOf(pair),
    pair,
    records: [pair.on, pair.off].filter(Boolean),
    operator: group.user_name,
  })),
  ...(group.data_not_matched ?? []).map((record) => ({
    id: record.id,
    records: [record],
    operator: group.user_name,
  })),
];

/** The day of one operator. A warning is of all stations, and stands at the first. */
export const groupsOf = (day: readonly MorvikOnOffWork[]): OnOffGroup[] =>
  day.flatMap(({ data = [], warning }, kind) => {
    const withPairs = data.filter((station) => station.data?.length > 0);
    return (withPairs.length > 0 ? withPairs : data.slice(0, 1)).map((station, place) => ({
      ...station,
      id: `${kind}-${place}`,
      ...(place === 0 && { warning }),
    }));
  });
