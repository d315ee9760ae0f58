/** Colour and logo of each brand. */
const brands: Record<string, [string, string]> = {
  vontrel: ['#607d8b', 'M14 15l10 19 10-19'],
  kestrano: ['#00796b', 'M17 13v22M32 13L19 24l13 11'],
  pallido: ['#26a69a', 'M18 36V13h7a7 7 0 0 1 0 14h-7'],
  frandoli: ['#689f38', 'M15 35C13 20 20 13 34 13c1 14-6 20-17 18M15 35c3-7 7-11 12-14'],
};

export function drawBrand(shortname: string): string | undefined {
  const [colour, mark] = brands[shortname] ?? [];
  // If the lookup finds no brand, `mark` is `undefined` and `&&` returns it unchanged, which the
  // picture route answers with a 404. Colour and logo come as a pair, so testing one is enough.
  return (
    mark &&
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">
      <rect width="48" height="48" rx="11" fill="${colour}"/>
      <path d="${mark}" fill="none" stroke="#fff" stroke-width="4.5" stroke-linecap="round" stroke-linejoin="round"/>
    </svg>`
  );
}
