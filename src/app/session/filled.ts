/** Defaults for the parts of an answer that may be left out. A list holds one row of them, which counts for all. */
export type Blank<Part> = Part extends readonly (infer Row)[]
  ? readonly Blank<Row>[]
  : Part extends object
    ? { readonly [Name in keyof Part]?: Blank<Part[Name]> }
    : Part;

/** The answer with the defaults of `blank` where it says nothing. What it says gets the type of the default. */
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
  return part === undefined ? blank : ofType[typeof blank as keyof typeof ofType](part);
}

/** What a record tells at all: put over a known one, it leaves everything else as it was. */
export const told = <Row extends object>(record: Row): Partial<Row> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Partial<Row>;

const ofType = {
  // As a text, a flag is "1".
  string: (part: unknown) => String(part === true ? 1 : part),
  number: Number,
  boolean: (part: unknown) => Boolean(Number(part)),
};
