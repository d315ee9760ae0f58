export type Language = 'it' | 'en';

/** Boolean as the service writes it: "1" is true, "0" is false. */
export type Bit = '0' | '1';

/**
 * Text id with a name that stands for a number in other records. One that has only digits arrives as a number as well,
 * unless `withDefaults` gives it the default "".
 */
export type TextId = string & { readonly isText?: true };
