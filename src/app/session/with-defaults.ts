import { isRecord, isYes } from './usual-form';

/**
 * Default values for parts of a response. A list contains one row, whose defaults apply to every row. `Number`, `String` or
 * `Boolean` stand for a value without a default: it is converted, but may be missing. For a record or list that may be
 * missing, use a function that returns its defaults. Do so for whatever this response may not tell, since a default can't be
 * told apart from a value of the service.
 */
export type Defaults<Part> = Part extends string
  ? Part | StringConstructor
  : Part extends readonly (infer Row)[]
    ? readonly Defaults<Row>[] | (() => readonly Defaults<Row>[])
    : Part extends object
      ? RecordDefaults<Part> | (() => RecordDefaults<Part>)
      : Part | TypeOf<Part>;

type RecordDefaults<Part> = { readonly [Name in keyof Part]?: Defaults<Part[Name]> };

type TypeOf<Part> = Part extends number
  ? NumberConstructor
  : Part extends boolean
    ? BooleanConstructor
    : never;

/**
 * Adds `defaults` where the response has no value, and converts other values to the type of their default. The texts "0" and
 * "1" are defaults of flags.
 */
export const withDefaults = <Answer>(
  asked: Promise<Answer>,
  defaults: Defaults<NoInfer<Answer>>,
): Promise<Answer> => asked.then((answer) => applyDefaults(answer, defaults));

export function applyDefaults<Part>(part: Part, defaults: Defaults<NoInfer<Part>>): Part;
export function applyDefaults(part: unknown, defaults: unknown): unknown {
  if (Array.isArray(defaults)) {
    const rows = Array.isArray(part) ? part : [];
    return defaults.length > 0 ? rows.map((row) => applyDefaults(row, defaults[0])) : rows;
  }
  if (typeof defaults === 'object') {
    const record = isRecord(part) ? part : {};
    const members = Object.entries(defaults ?? {}).map(([name, value]) => [
      name,
      applyDefaults(record[name], value),
    ]);
    return { ...record, ...Object.fromEntries(members) };
  }
  if (typeof defaults === 'function') {
    const type = defaults();
    return isMissing(part, type) ? undefined : applyDefaults(part, type);
  }
  if (defaults === '0' || defaults === '1') {
    return part === undefined ? defaults : isYes(part) ? '1' : '0';
  }
  return isMissing(part, defaults) ? defaults : ofType[typeof defaults as keyof typeof ofType](part);
}

/** Whether there is no such value. Some servers write `false` for a missing text, and also `[]` for a missing record. */
const isMissing = (part: unknown, type: unknown): boolean =>
  part === undefined || (typeof type === 'string' && part === false) || (isRecord(type) && !isRecord(part));

/** Updates a record by a later response. What that response doesn't contain stays as it was. */
export const updated = <Row extends object>(known: Row, later: object): Row => ({
  ...known,
  ...toDefinedFields(later),
});

/** Removes undefined fields, so that merging the result into another record doesn't overwrite known values. */
export const toDefinedFields = <Row extends object>(record: Row): Partial<Row> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Partial<Row>;

/** Words that some servers write for the flags 1 and 0. */
const FLAG_WORD = /^(yes|no|true|false)$/i;

const ofType = {
  // Some responses contain `true` for a flag, but the client compares flags with "1".
  string: (part: unknown) => String(part === true ? 1 : part),
  number: (part: unknown) => Number(FLAG_WORD.test(String(part)) ? isYes(part) : part),
  boolean: isYes,
};
