/*
 * Turns what a client sends about a doc type into values that can be stored, for a new type as
 * well as for changes to an existing one. Both ways use the same table of parsers, and both look
 * up parents within the category of the type. An invalid value ends in a refusal instead of a
 * partial result. Nothing is stored here: the callers get plain objects.
 */
import type { DocType } from '../../../src/contract/training';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import { editableDocType } from './asked-certificate';
import { idsIn } from './asked-ids';
import { StoredCategory, StoredDocType, categories, docTypes } from './data';

type Given = Record<string, unknown>;
/**
 * `parsers` is mapped over this union, so a name added to `OPTIONAL` doesn't compile until it has
 * a parser.
 */
type Field = 'title' | 'type' | 'expires_in' | 'required_by_law' | (typeof OPTIONAL)[number];

const OPTIONAL = ['duration', 'target_percentage', 'target_area', 'reference', 'note'] as const;

/** Checks the value of each field and converts it. An invalid value is refused. */
const parsers: { [Name in Field]: (value: unknown) => DocType[Name] } = {
  title: (value) => required(value, 'Inserisci il titolo.', 'Enter the title.').trim(),
  type: (value) =>
    oneOf(['PRIMO CORSO', 'AGGIORNAMENTO'], value) ??
    refuse(
      'Scegli se è un primo documento o un aggiornamento.',
      'Choose whether it is a first document or an update.',
    ),
  // `??` matters here and below: 0 is a valid result, and `||` would refuse it.
  expires_in: (value) =>
    whole(value, 9999) ??
    refuse(
      'Inserisci per quanti anni è valido, da 0 a 9999.',
      'Enter for how many years it is valid, from 0 to 9999.',
    ),
  // The answer may arrive as text or number: "1" and 1 both give the number 1, but `true` is
  // refused.
  required_by_law: (value) =>
    oneOf([0, 1], value) ??
    refuse('Scegli se è obbligatorio per legge.', 'Choose whether it is required by law.'),
  duration: (value) =>
    whole(value, 9999) ?? refuse('Inserisci la durata in ore intere.', 'Enter the duration in whole hours.'),
  target_percentage: (value) =>
    whole(value, 100) ??
    refuse(
      'La percentuale obiettivo deve essere tra 0 e 100.',
      'The target percentage has to be between 0 and 100.',
    ),
  target_area: (value) =>
    oneOf(['AREA', 'COMPANY', 'ROLE', 'SHOP'], value) ??
    refuse("Scegli per chi vale l'obiettivo.", 'Choose what the target applies to.'),
  // A missing or null value becomes an empty text instead of "undefined" or "null".
  reference: (value) => String(value ?? ''),
  note: (value) => String(value ?? ''),
};

/** Missing optional fields get default values: the client sends only those that were filled in. */
export function newDocType(category: StoredCategory, fields: Given): Omit<StoredDocType, 'id'> {
  // Only absent fields get defaults. A `duration` that is sent as an empty text is parsed and
  // refused.
  const given = Object.fromEntries(
    OPTIONAL.filter((name) => name in fields).map((name) => [name, parsers[name](fields[name])]),
  );
  const type = parsers.type(fields.type);
  // The order of the spread counts: defaults come before `given`, so that parsed values replace
  // them, and the fields after it can't be overridden.
  return {
    duration: 0,
    target_percentage: 0,
    target_area: 'SHOP',
    reference: '',
    note: '',
    ...given,
    title: parsers.title(fields.title),
    type,
    expires_in: parsers.expires_in(fields.expires_in),
    required_by_law: parsers.required_by_law(fields.required_by_law),
    parentIds: type === 'AGGIORNAMENTO' ? firstIssuesIn(category, fields.parents) : [],
    categoryId: category.id,
    context_id: category.boxId,
    course_todo: '',
  };
}

/**
 * Each change is `{ field, value }`, and `value` repeats the name: `{ field: 'title', value: { title: 'Rope work' } }`.
 * Only the value of `parents` is the list itself.
 */
export function docTypeChanges(docType: StoredDocType, changes: readonly unknown[]): Partial<StoredDocType> {
  const category = categories.all.find(({ id }) => id === docType.categoryId)!;
  // Changes are merged in order, so the last one wins if a field occurs twice. An empty list gives
  // an empty object.
  const given: Partial<StoredDocType> = Object.assign(
    {},
    ...changes.map((change) => {
      // `Object` turns null or undefined into an empty object, so that a malformed change ends in
      // the refusal below instead of a TypeError.
      const { field, value } = Object(change);
      if (field === 'parents') {
        // Passing the own id keeps a type from becoming its own parent.
        return { parentIds: firstIssuesIn(category, value, docType.id) };
      }
      // With `in` instead of `Object.hasOwn`, inherited names such as "toString" would count as
      // fields.
      return Object.hasOwn(parsers, field)
        ? { [field]: parsers[field as Field](Object(value)[field]) }
        : refuse('Questo campo non si può modificare.', "This field can't be changed.");
    }),
  );
  // The rules below apply to the type as it will be after the changes, which is the stored one
  // unless they replace it.
  const { type = docType.type } = given;
  if (type === 'PRIMO CORSO') {
    // Clears the parents even if the same request sets some, since a first document renews
    // nothing.
    return { ...given, parentIds: [] };
  }
  // Reached only if the result is an update. Types that name this one as a parent would then renew
  // an update, which `firstIssuesIn` doesn't allow.
  return docTypes.all.some(({ parentIds }) => parentIds.includes(docType.id))
    ? refuse(
        'Questo tipo deve restare un primo documento, perché altri tipi lo aggiornano.',
        'This type has to remain a first document, because other types update it.',
      )
    : given;
}

/** An update can only renew first issues, and never itself. */
const firstIssuesIn = (category: StoredCategory, given: unknown, ownId?: number): number[] =>
  idsIn(given).map((id) =>
    editableDocType([category], id).type === 'PRIMO CORSO' && id !== ownId
      ? id
      : refuse('Si possono aggiornare solo i primi documenti.', 'Only first documents can be updated.'),
  );

/**
 * Compares as text but returns the entry of the list, so the result has the type of the list and
 * not that of the input.
 */
const oneOf = <Value extends string | number>(values: readonly Value[], given: unknown): Value | undefined =>
  values.find((value) => String(value) === String(given));

/**
 * Accepts digits only, with the limit included: "12" gives 12 and "007" gives 7, while "", "-3",
 * "1.5" and "1e3" give undefined.
 */
const whole = (given: unknown, most: number): number | undefined =>
  /^\d+$/.test(String(given)) && Number(given) <= most ? Number(given) : undefined;
