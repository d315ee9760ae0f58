/** Countries whose VAT numbers begin with the country code. */
export const EU_COUNTRY_CODES: readonly string[] =
  'IT AT BE BG HR CY CZ DK EE FI FR DE GR HU IE LV LT LU MT NL PL PT RO SK SI ES SE GB'.split(' ');

/** Whether the country's VAT numbers begin with its code. Also `true` as long as no country is chosen. */
export const isEUCountry = (code: string): boolean => !code || EU_COUNTRY_CODES.includes(code);

/**
 * Returns the VAT number as the service stores it: with one country code in front, whether or not the user has typed
 * it. Greek numbers are usually written with "EL", but the service uses "GR" for Greece everywhere.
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
