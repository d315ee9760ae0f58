import type { TextId } from '../../contract/basics';

const TEXTS = ['1', '0'] as const;
const NUMBERS = [1, 0] as const;
const TRUTHS = [true, false] as const;
/** Flags that the service writes in several ways, and the values for yes and no that all views expect. */
const FLAGS = new Map<string, readonly unknown[]>(
  Object.entries({
    edit: TEXTS,
    done: TEXTS,
    undone: TEXTS,
    delperm: TEXTS,
    allChecked: NUMBERS,
    extraInfoExist: NUMBERS,
    is_admin_author: NUMBERS,
    seen_permission: NUMBERS,
    is_attachment: TRUTHS,
    is_first_time_login: TRUTHS,
    isAdmin: TRUTHS,
    task_attachment: TRUTHS,
  }),
);

/** Fields with the id of a record: these, and all that end in one of `ID_ENDINGS`. */
const IDS = ['id', 'idu', 'objid', 'placeid', 'parentid'] as const;
const ID_ENDINGS = ['_id', 'Id'] as const;

/** Ids that are texts, even if one has only digits. */
const TEXT_IDS = [
  'external_membership_id',
  'intercom_id',
  'ref_id',
  'report_id',
  'shop_ref_id',
  'transaction_id',
  'work_piece_set_id',
] as const;

type IdName = (typeof IDS)[number] | `${string}${(typeof ID_ENDINGS)[number]}`;

/**
 * A response that arrives as it is declared. One with a text id that would arrive as a number doesn't compile as a reply
 * of `Server`.
 */
export type UsualForm<Answer> = { [Name in keyof Answer]: UsualField<Name, Answer[Name]> };

type UsualField<Name, Field> = unknown extends Field
  ? Field
  : Name extends (typeof TEXT_IDS)[number]
    ? Field
    : Name extends IdName
      ? UsualId<Field>
      : UsualForm<Field>;

type UsualId<Id> = Id extends number | Pick<TextId, 'isText'> | null | undefined
  ? Id
  : 'This id arrives as a number. Add its name to TEXT_IDS in usual-form.ts.';

/** How some databases write that a time or a day is missing. */
const NO_DAY = /^0000-00-00( 00:00:00)?$/;

/**
 * Normalizes a response in place: flags get the values in `FLAGS`, an id becomes a number, records that are keyed by their
 * ids a list, and an empty value, which the service may write as null, `{}` or the day 0, becomes `undefined`. Use
 * `withDefaults` to give missing fields a default.
 */
export function inUsualForm(answer: unknown): unknown {
  if (!answer || typeof answer !== 'object') {
    return NO_DAY.test(String(answer)) ? undefined : (answer ?? undefined);
  }
  const record = answer as Record<string, unknown>;
  const names = Object.keys(record);
  const areRowsById = names.every((name) => /^\d+$/.test(name) && isRecord(record[name]));
  for (const name of names) {
    record[name] = usualField(name, inUsualForm(record[name]));
  }
  if (Array.isArray(answer)) {
    return answer;
  }
  if (names.length === 0) {
    return undefined;
  }
  // Leaves out rows without any values, which have become `undefined`.
  return areRowsById ? Object.values(record).filter(isRecord) : record;
}

function usualField(name: string, value: unknown): unknown {
  const flag = FLAGS.get(name);
  if (flag && value !== undefined) {
    return flag[isYes(value) ? 0 : 1];
  }
  return typeof value === 'string' && isNumberId(name) ? toId(value) : value;
}

export const isRecord = (part: unknown): part is Record<string, unknown> =>
  typeof part === 'object' && part !== null && !Array.isArray(part);

/** Whether a flag is set. Servers write it as `true`, 1, "1", "YES" or "true". */
export const isYes = (flag: unknown): boolean => Number(flag) > 0 || /^(yes|true)$/i.test(String(flag));

const isNumberId = (name: string): boolean =>
  (isOneOf(IDS, name) || ID_ENDINGS.some((ending) => name.endsWith(ending))) && !isOneOf(TEXT_IDS, name);

const isOneOf = (names: readonly string[], name: string): boolean => names.includes(name);

/** Returns the id that a text contains. Other texts, such as the key of an app or a code like "007", stay as they are. */
function toId(text: string): number | string {
  const id = Number(text);
  return String(id) === text ? id : text;
}
