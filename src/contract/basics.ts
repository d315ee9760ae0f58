export type Language = 'it' | 'en';

/** Yes and no as the service writes them. */
export type Bit = '0' | '1';
