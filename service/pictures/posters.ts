/*
 * Draws the poster of a course or a food as SVG: an icon on a pale disc in front of a background.
 * Foods lie on a checked tablecloth that varies with the number in the name. Course subjects get
 * the rings of a tree trunk, which depend on the hue alone. Irregular shapes come from
 * multiplication and remainder, not from chance, so a name gives the same drawing each time.
 */
import {
  mdiBarley,
  mdiBasket,
  mdiBeehiveOutline,
  mdiBottleTonic,
  mdiBowlMixOutline,
  mdiBreadSlice,
  mdiBrushOutline,
  mdiBullhornOutline,
  mdiCardAccountDetailsOutline,
  mdiCarrot,
  mdiCertificateOutline,
  mdiCheese,
  mdiChiliMild,
  mdiCookie,
  mdiCorn,
  mdiCow,
  mdiFlaskOutline,
  mdiFoodApple,
  mdiFruitCitrus,
  mdiFruitPear,
  mdiGift,
  mdiHandSaw,
  mdiHardHat,
  mdiHeartOutline,
  mdiKettleSteamOutline,
  mdiKeyVariant,
  mdiLeaf,
  mdiPasta,
  mdiPeanut,
  mdiPencilRulerOutline,
  mdiPineTree,
  mdiPotSteam,
  mdiPumpkin,
  mdiPuzzleOutline,
  mdiSack,
  mdiSeed,
  mdiSpa,
  mdiSprout,
  mdiStoolOutline,
  mdiWater,
  mdiWaterOutline,
} from '@mdi/js';

import { shade } from './boxes';

/** Hue and icon of each subject of a course. */
const subjects: Record<string, [number, string]> = {
  bowl: [45, mdiBowlMixOutline],
  brush: [25, mdiBrushOutline],
  call: [350, mdiBullhornOutline],
  card: [255, mdiCardAccountDetailsOutline],
  drop: [95, mdiWaterOutline],
  exam: [285, mdiCertificateOutline],
  flask: [185, mdiFlaskOutline],
  heart: [10, mdiHeartOutline],
  helmet: [80, mdiHardHat],
  key: [165, mdiKeyVariant],
  puzzle: [315, mdiPuzzleOutline],
  ruler: [230, mdiPencilRulerOutline],
  saw: [60, mdiHandSaw],
  steam: [210, mdiKettleSteamOutline],
  stool: [55, mdiStoolOutline],
  tree: [145, mdiPineTree],
};

/** Hue and icon of each food. */
const food: typeof subjects = {
  apple: [22, mdiFoodApple],
  barley: [84, mdiBarley],
  basket: [130, mdiBasket],
  bean: [38, mdiSeed],
  beet: [350, mdiSprout],
  biscuit: [62, mdiCookie],
  bread: [66, mdiBreadSlice],
  carrot: [50, mdiCarrot],
  cheese: [92, mdiCheese],
  chili: [27, mdiChiliMild],
  citrus: [70, mdiFruitCitrus],
  corn: [98, mdiCorn],
  flower: [325, mdiSpa],
  garlic: [310, mdiWater],
  gift: [12, mdiGift],
  honey: [80, mdiBeehiveOutline],
  leaf: [150, mdiLeaf],
  milk: [240, mdiCow],
  nut: [58, mdiPeanut],
  oil: [115, mdiBottleTonic],
  pasta: [88, mdiPasta],
  pear: [122, mdiFruitPear],
  persimmon: [45, mdiFoodApple],
  pot: [20, mdiPotSteam],
  pumpkin: [55, mdiPumpkin],
  sack: [74, mdiSack],
  sprout: [138, mdiSprout],
};

export function drawPoster(name: string): string | undefined {
  const [subject, variant] = name.split('-');
  // Foods are looked up first. No key is in both tables, so the order doesn't hide a subject.
  const isFood = subject in food;
  const [hue, sign] = (isFood ? food : subjects)[subject] ?? [];
  if (hue === undefined) {
    return undefined;
  }
  // The icon grows from 24 to 132 units, and 234 + 66 = 300 and 104 + 66 = 170 put its middle on
  // that of the disc. A food without a number gets variant 0.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1800" height="1020" viewBox="0 0 600 340" preserveAspectRatio="xMidYMid slice">
    ${isFood ? tablecloth(hue, Number(variant) || 0) : trunk(hue)}
    <circle cx="300" cy="170" r="104" fill="${shade(0.97, 0.018, hue)}"/>
    <path transform="translate(234 104) scale(5.5)" d="${sign}" fill="${isFood ? shade(0.58, 0.15, hue) : shade(0.45, 0.1, hue)}"/>
  </svg>`;
}

/** Draws the growth rings of a tree trunk. Their centre depends on the hue. */
function trunk(hue: number): string {
  // For `saw`, with hue 60, x is 60 + 420 % 480 = 480, and y is 20 because the hue is even. Odd
  // hues put the centre near the lower edge.
  const heart = `${60 + ((hue * 7) % 480)} ${hue % 2 ? 330 : 20}`;
  const rings = Array.from({ length: 16 }, (_, ring) => {
    // The last term makes the spacing uneven. It stays below 17, and so below the step of 38,
    // which keeps each ring larger than the one before: 14, 59, 101 and so on.
    const radius = 14 + ring * 38 + ((ring * ring * 7) % 17);
    return `<ellipse rx="${radius * 1.15}" ry="${radius}" stroke-width="${5 + ((ring * 5) % 9)}"/>`;
  });
  return `<rect width="600" height="340" fill="${shade(0.88, 0.06, hue)}"/>
    <g transform="translate(${heart}) rotate(${hue % 40})" fill="none" stroke="${shade(0.83, 0.075, hue)}">${rings.join('')}</g>`;
}

/**
 * Draws a checked tablecloth, darker where its bands cross. `variant` moves and turns it, so that no two look alike.
 */
function tablecloth(hue: number, variant: number): string {
  // Shifts the hue of the bands by -15 to 15. "carrot-12" has 132 % 31 = 8, which turns hue 50
  // into 43.
  const band = `fill="${shade(0.78, 0.1, hue + ((variant * 11) % 31) - 15)}" fill-opacity=".45"`;
  // The pattern repeats after 80, so larger shifts would add nothing. Variant 12 moves it by 28
  // and 44, and turns it by 84 % 13 - 6 = 0 degrees out of a range from -6 to 6.
  const place = `translate(${(variant * 29) % 80} ${(variant * 17) % 80}) rotate(${((variant * 7) % 13) - 6})`;
  return `<pattern id="cloth" width="80" height="80" patternTransform="${place}" patternUnits="userSpaceOnUse">
      <path d="M0 0H80V80H0Z" fill="${shade(0.96, 0.02, hue)}"/>
      <path d="M0 0H40V80H0Z" ${band}/>
      <path d="M0 0H80V40H0Z" ${band}/>
    </pattern>
    <rect width="600" height="340" fill="url(#cloth)"/>`;
}
