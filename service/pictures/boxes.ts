/*
 * Draws the icon and the cover of a box as SVG text, from the hue and icon that one table holds
 * for each theme. Both functions return `undefined` when the lookup finds nothing, which the
 * picture route turns into a 404. Nothing is random: positions come from `variant` by
 * multiplication and remainder, so the same URL gives the same drawing.
 */
import {
  mdiAccountGroupOutline,
  mdiBeach,
  mdiBike,
  mdiBookOpenPageVariantOutline,
  mdiCalendarMonthOutline,
  mdiCameraOutline,
  mdiCheckDecagramOutline,
  mdiClipboardTextOutline,
  mdiCogOutline,
  mdiCountertopOutline,
  mdiCurrencyEur,
  mdiFoodAppleOutline,
  mdiFormatPaint,
  mdiGlassWine,
  mdiHammerScrewdriver,
  mdiHardHat,
  mdiHeartOutline,
  mdiHomeOutline,
  mdiKeyVariant,
  mdiLeaf,
  mdiLightbulbOutline,
  mdiMapOutline,
  mdiMusicNoteOutline,
  mdiOfficeBuildingOutline,
  mdiPineTree,
  mdiRulerSquare,
  mdiSchoolOutline,
  mdiStorefrontOutline,
  mdiTableFurniture,
  mdiTruckOutline,
  mdiWaves,
  mdiWhiteBalanceSunny,
} from '@mdi/js';

/** Hue and icon of each theme that a box can have. */
const themes: Record<string, [number, string]> = {
  beach: [215, mdiBeach],
  bike: [40, mdiBike],
  book: [295, mdiBookOpenPageVariantOutline],
  calendar: [5, mdiCalendarMonthOutline],
  check: [165, mdiCheckDecagramOutline],
  food: [28, mdiFoodAppleOutline],
  glass: [0, mdiGlassWine],
  heart: [15, mdiHeartOutline],
  home: [60, mdiHomeOutline],
  idea: [95, mdiLightbulbOutline],
  key: [88, mdiKeyVariant],
  kitchen: [190, mdiCountertopOutline],
  lake: [240, mdiWaves],
  leaf: [140, mdiLeaf],
  machine: [255, mdiCogOutline],
  map: [125, mdiMapOutline],
  money: [170, mdiCurrencyEur],
  music: [320, mdiMusicNoteOutline],
  office: [262, mdiOfficeBuildingOutline],
  paint: [345, mdiFormatPaint],
  people: [275, mdiAccountGroupOutline],
  photo: [290, mdiCameraOutline],
  plan: [230, mdiClipboardTextOutline],
  ruler: [200, mdiRulerSquare],
  safety: [80, mdiHardHat],
  school: [225, mdiSchoolOutline],
  shop: [330, mdiStorefrontOutline],
  sun: [100, mdiWhiteBalanceSunny],
  tools: [45, mdiHammerScrewdriver],
  tree: [150, mdiPineTree],
  truck: [280, mdiTruckOutline],
  wood: [65, mdiTableFurniture],
};

/** OKLCH colours of the same lightness look equally light in every hue. */
export const shade = (lightness: number, strength: number, hue: number) =>
  `oklch(${lightness} ${strength} ${hue})`;

export function drawIcon(theme: string): string | undefined {
  const [hue, sign] = themes[theme] ?? [];
  // The hue is compared with `undefined` because 0 is a valid one: `glass` has it, and a plain
  // truth test would reject that theme.
  if (hue === undefined) {
    return undefined;
  }
  // The icon paths use a grid of 24 by 24. Scaled by 1.1667 they measure 28, and the offset of 10
  // centres them in 48.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">
    <rect width="48" height="48" fill="${shade(0.92, 0.045, hue)}"/>
    <path transform="translate(10 10) scale(1.1667)" d="${sign}" fill="${shade(0.45, 0.1, hue)}"/>
  </svg>`;
}

/** Draws three rows of hills and a sun. `variant` moves them, so that neighbouring boxes look different. */
export function drawCover(theme: string, variant: number): string | undefined {
  const [hue] = themes[theme] ?? [];
  // `variant` is NaN if the name has no second part or a word there. `isInteger` rejects that as
  // well as fractions.
  if (hue === undefined || !Number.isInteger(variant)) {
    return undefined;
  }
  // Centre of the sun, from 90 to 509 for variants from 0 up. Variant 4 gives 548 % 420 = 128, so
  // the sun stands at 218.
  const light = 90 + ((variant * 137) % 420);
  const hills = [0, 1, 2].map((row) => {
    // Each row starts 52 lower and is painted over the one before, darker and stronger in colour,
    // so it looks nearer.
    const top = 200 + row * 52;
    const peak = 120 + ((variant * 71 + row * 190) % 380);
    const shape = `M0 ${top}Q${peak / 2} ${top - 70} ${peak} ${top - 40}T600 ${top - 20}V340H0Z`;
    return `<path d="${shape}" fill="${shade(0.84 - row * 0.09, 0.055 + row * 0.015, hue)}"/>`;
  });
  // Odd variants mirror the hills, x becoming 600 - x. The sun is outside that group and stays in
  // place.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1800" height="1020" viewBox="0 0 600 340" preserveAspectRatio="xMidYMid slice">
    <linearGradient id="sky" x2="0" y2="1">
      <stop stop-color="${shade(0.95, 0.025, hue + 20)}"/>
      <stop offset="1" stop-color="${shade(0.9, 0.05, hue)}"/>
    </linearGradient>
    <rect width="600" height="340" fill="url(#sky)"/>
    <circle cx="${light}" cy="92" r="42" fill="#fff" opacity=".75"/>
    <g${variant % 2 ? ' transform="matrix(-1 0 0 1 600 0)"' : ''}>${hills.join('')}</g>
  </svg>`;
}
