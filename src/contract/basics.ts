export type Language = 'it' | 'en';

/** Boolean as the service writes it: "1" is true, "0" is false. */
export type Bit = '0' | '1';
