/**
 * Default values for parts of a response. A list contains one row, whose defaults apply to every row. `Number`, `String` or
 * `Boolean` stand for a value without a default: it is converted, but may be missing. For a record that may be missing, use
 * a function that returns its defaults. Do so for whatever this response may not tell, since a default can't be told apart
 * from a value of the service.
 */
export type Defaults<Part> = Part extends string
  ? Part | StringConstructor
  : Part extends readonly (infer Row)[]
    ? readonly Defaults<Row>[]
    : Part extends object
      ? RecordDefaults<Part> | (() => RecordDefaults<Part>)
      : Part | TypeOf<Part>;

type RecordDefaults<Part> = { readonly [Name in keyof Part]?: Defaults<Part[Name]> };

type TypeOf<Part> = Part extends number
  ? NumberConstructor
  : Part extends boolean
    ? BooleanConstructor
    : never;

/** Adds `defaults` where the response has no value, and converts other values to the type of their default. */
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
    const record = Object(part);
    const members = Object.entries(defaults ?? {}).map(([name, value]) => [
      name,
      applyDefaults(record[name], value),
    ]);
    return { ...record, ...Object.fromEntries(members) };
  }
  if (typeof defaults === 'function') {
    return part === undefined ? undefined : applyDefaults(part, defaults());
  }
  return part === undefined ? defaults : ofType[typeof defaults as keyof typeof ofType](part);
}

/** Updates a record by a later response. What that response doesn't contain stays as it was. */
export const updated = <Row extends object>(known: Row, later: object): Row => ({
  ...known,
  ...toDefinedFields(later),
});

/** Removes undefined fields, so that merging the result into another record doesn't overwrite known values. */
export const toDefinedFields = <Row extends object>(record: Row): Partial<Row> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Partial<Row>;

const ofType = {
  // Some responses contain `true` for a flag, but the client compares flags with "1".
  string: (part: unknown) => String(part === true ? 1 : part),
  number: Number,
  boolean: (part: unknown) => Boolean(Number(part)),
};
