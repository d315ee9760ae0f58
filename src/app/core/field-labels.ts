import type { ChangedValue } from '../session/failure-styles';
import type { TextKey, Translations } from '../startup/translations';

/** Label of a field. A function gets the names inside a field with several texts, such as "it", "title". */
type Label = TextKey | ((...inner: string[]) => string);

/** A field whose values need more than a label to be displayed. */
interface LabelledField {
  readonly label: Label;
  /** Whether its values are URLs of pictures. */
  readonly isPicture?: true;
  /** Whether its values are formatted text. */
  readonly isMarkup?: true;
  /** Converts a value into the text that the page displays. */
  readonly textOf?: (value: string) => string;
  /** Texts for the values of a choice, for questions outside of the form. In the form, its own options are used. */
  readonly options?: Readonly<Record<string, TextKey>>;
}

/**
 * How a question names a field that somebody else has changed. `false` leaves it out, if another one says the same. Nobody
 * can change a `fixed` one once the record exists.
 */
type FieldLabel = Label | LabelledField | false | 'fixed';

/** Labels of all fields of a form, the same as in the form. */
export type FieldLabels<Values> = { readonly [Name in keyof Values]-?: FieldLabel };

/**
 * Describes a changed value to the user. Returns nothing for a field that is left out. `path` has the name of the field,
 * and the names inside it.
 */
export function changedValue<Values extends object>(
  [name, ...inner]: readonly string[],
  values: Pick<ChangedValue, 'now' | 'own'>,
  labels: FieldLabels<Values>,
  translations: Translations,
): ChangedValue[] {
  const field = labels[name as keyof Values];
  if (!field || field === 'fixed') {
    return [];
  }
  const { label, isPicture, isMarkup, textOf, options }: LabelledField =
    typeof field === 'object' ? field : { label: field };
  const shown = Object.entries(values).map(([version, value]) => {
    const option = options?.[String(value)];
    return [version, option ? translations.get(option) : textOf ? textOf(value as string) : value];
  });
  const text = typeof label === 'string' ? translations.get(label) : label(...inner);
  return [{ label: text, isPicture, isMarkup, ...(Object.fromEntries(shown) as typeof values) }];
}
