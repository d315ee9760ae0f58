/**
 * Default values for parts of a response. A list contains one row, whose defaults apply to every row. `Number`, `String` or
 * `Boolean` stand for a value without a default: it is converted, but may be missing. For a record that may be missing, use
 * a function that returns its defaults. Do so for whatever this response may not tell, since a default can't be told apart
 * from a value of the service.
 */
export type Blank<Part> = Part extends string
  ? Part | StringConstructor
  : Part extends readonly (infer Row)[]
    ? readonly Blank<Row>[]
    : Part extends object
      ? BlankRecord<Part> | (() => BlankRecord<Part>)
      : Part | TypeOf<Part>;

type BlankRecord<Part> = { readonly [Name in keyof Part]?: Blank<Part[Name]> };

type TypeOf<Part> = Part extends number
  ? NumberConstructor
  : Part extends boolean
    ? BooleanConstructor
    : never;

/**
 * Adds the defaults of `blank` where the response has no value, and converts other values to the type of their default.
 */
export const filled = <Answer>(asked: Promise<Answer>, blank: Blank<NoInfer<Answer>>): Promise<Answer> =>
  asked.then((answer) => fill(answer, blank));

export function fill<Part>(part: Part, blank: Blank<NoInfer<Part>>): Part;
export function fill(part: unknown, blank: unknown): unknown {
  if (Array.isArray(blank)) {
    const rows = Array.isArray(part) ? part : [];
    return blank.length > 0 ? rows.map((row) => fill(row, blank[0])) : rows;
  }
  if (typeof blank === 'object') {
    const record = Object(part);
    const members = Object.entries(blank ?? {}).map(([name, value]) => [name, fill(record[name], value)]);
    return { ...record, ...Object.fromEntries(members) };
  }
  if (typeof blank === 'function') {
    return part === undefined ? undefined : fill(part, blank());
  }
  return part === undefined ? blank : ofType[typeof blank as keyof typeof ofType](part);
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
