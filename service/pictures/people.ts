/**
 * Composes a portrait as SVG from four words: hair style, hair colour, skin and surroundings.
 * `drawPerson` looks each word up in its own table and returns `undefined` if one of them leads to
 * nothing. The shapes are fitted to a drawing of 200 by 200 with the middle of the face at 100,
 * 98, so a new hair style has to use the same coordinates.
 */
const hairColours: Record<string, string> = {
  auburn: '#a9583a',
  black: '#34313d',
  blond: '#dcb060',
  brown: '#6b4a3a',
  grey: '#b4bac0',
};

const skins: Record<string, string> = { fair: '#f5d0b5', olive: '#e3b08a', tan: '#b98159' };

/** Colours of the clothes and of the wall behind the person. */
const surroundings: Record<string, [string, string]> = {
  blue: ['#4f7cac', '#d8e6f3'],
  coral: ['#e07a5f', '#fbe3da'],
  green: ['#5f9e6e', '#dcefdc'],
  teal: ['#3d8b8b', '#d3ecea'],
  violet: ['#8270b0', '#e6e0f4'],
  yellow: ['#d9a13b', '#fbf0cf'],
};

const CAP = 'M58 96c-4-46 18-62 43-62s46 16 41 62c-6-14-10-22-16-28-18 6-40 6-54 0-6 8-10 16-14 28Z';

const CURLS = ['58 86', '60 64', '76 46', '100 38', '124 46', '140 64', '142 86']
  .map((place) => `<circle transform="translate(${place})" r="17"/>`)
  .join('');

/** SVG shapes of the hair behind the head and in front of it. */
const hairStyles: Record<string, [string, string]> = {
  bald: ['<path d="M56 92c-3 10 0 20 5 24V84Zm88 0c3 10 0 20-5 24V84Z"/>', ''],
  beard: [
    '',
    `<path d="${CAP}"/><path d="M62 100c2 34 16 50 38 50s36-16 38-50c-8 14-14 18-20 18-12-4-24-4-36 0-6 0-12-4-20-18Z"/>`,
  ],
  bob: [
    '<path d="M100 32c-38 0-50 30-50 62 0 22 2 36 8 44h84c6-8 8-22 8-44 0-32-12-62-50-62Z"/>',
    `<path d="${CAP}"/>`,
  ],
  bun: ['<circle cx="100" cy="30" r="18"/>', `<path d="${CAP}"/>`],
  curly: [CURLS, '<path d="M60 92c-4-36 16-52 40-52s44 16 40 52c-7-15-19-22-40-22s-33 7-40 22Z"/>'],
  long: [
    '<path d="M100 32c-38 0-52 30-52 66 0 34-4 50-10 64h124c-6-14-10-30-10-64 0-36-14-66-52-66Z"/>',
    `<path d="${CAP}"/>`,
  ],
  short: ['', `<path d="${CAP}"/>`],
};

/** Draws the portrait for a name such as "bun-auburn-fair-teal". */
export function drawPerson(look: string): string | undefined {
  const [style, colour, skin, around] = look.split('-');
  const hair = hairStyles[style];
  const [clothes, wall] = surroundings[around] ?? [];
  // `wall` needs no test of its own, as it comes in the same pair as `clothes`.
  if (!hair || !clothes || !hairColours[colour] || !skins[skin]) {
    return undefined;
  }
  // The hair shapes carry no colour and take it from this group. A style without one of the layers
  // yields an empty group, which draws nothing.
  const [behind, before] = hair.map((shapes) => `<g fill="${hairColours[colour]}">${shapes}</g>`);
  // Later shapes cover earlier ones. Eyes and mouth come last, since the beard would otherwise
  // hide the mouth.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">
    <rect width="200" height="200" fill="${wall}"/>
    ${behind}
    <path d="M24 200c2-36 34-48 76-48s74 12 76 48Z" fill="${clothes}"/>
    <g fill="${skins[skin]}">
      <path d="M84 128h32v24c0 22-32 22-32 0Z"/>
      <ellipse cx="100" cy="98" rx="40" ry="46"/>
    </g>
    ${before}
    <g fill="none" stroke="#3b3238" stroke-width="4" stroke-linecap="round">
      <path d="M84 98v3M116 98v3"/>
      <path d="M88 120c6 7 18 7 24 0"/>
    </g>
  </svg>`;
}
