/** Where a VAT number begins with the code of its country. */
export const EU_COUNTRY_CODES: readonly string[] =
  'IT AT BE BG HR CY CZ DK EE FI FR DE GR HU IE LV LT LU MT NL PL PT RO SK SI ES SE GB'.split(' ');

/** Also as long as there is no country. */
export const isEUCountry = (code: string): boolean => !code || EU_COUNTRY_CODES.includes(code);

/**
 * As the service keeps it: with the code of its country in front, once, whether or not that was typed as well. Greeks
 * write "EL" there, but the service knows each country by one code only, and theirs is "GR".
 */
export function vatNumber(country: string, typed: string): string {
  const text = typed.trim();
  if (!isEUCountry(country)) {
    return text;
  }
  const codes = country === 'GR' ? 'GR|EL' : country;
  const number = text.replace(new RegExp(`^(${codes})[\\s.-]*`, 'i'), '');
  return number && country + number;
}
