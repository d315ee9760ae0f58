import {
  mdiBarley,
  mdiBasket,
  mdiBeehiveOutline,
  mdiBottleTonic,
  mdiBottleWine,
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
  mdiEgg,
  mdiFlaskOutline,
  mdiFoodApple,
  mdiFruitCherries,
  mdiFruitCitrus,
  mdiFruitGrapes,
  mdiFruitPear,
  mdiHandSaw,
  mdiHardHat,
  mdiHeartOutline,
  mdiKettleSteamOutline,
  mdiKeyVariant,
  mdiLeaf,
  mdiMushroom,
  mdiPasta,
  mdiPeanut,
  mdiPencilRulerOutline,
  mdiPineTree,
  mdiPot,
  mdiPumpkin,
  mdiPuzzleOutline,
  mdiRice,
  mdiSack,
  mdiSeed,
  mdiSprout,
  mdiStoolOutline,
  mdiTea,
  mdiWaterOutline,
} from '@mdi/js';

import { shade } from './boxes';

/** What is taught: its hue and its sign. */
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

/** What is eaten. */
const food: typeof subjects = {
  apple: [20, mdiFoodApple],
  barley: [80, mdiBarley],
  basket: [130, mdiBasket],
  bean: [35, mdiSeed],
  biscuit: [60, mdiCookie],
  bread: [65, mdiBreadSlice],
  carrot: [50, mdiCarrot],
  cheese: [90, mdiCheese],
  cherries: [5, mdiFruitCherries],
  chili: [27, mdiChiliMild],
  citrus: [70, mdiFruitCitrus],
  corn: [95, mdiCorn],
  egg: [75, mdiEgg],
  grapes: [310, mdiFruitGrapes],
  honey: [85, mdiBeehiveOutline],
  jar: [15, mdiPot],
  leaf: [145, mdiLeaf],
  milk: [240, mdiCow],
  mushroom: [40, mdiMushroom],
  nut: [55, mdiPeanut],
  oil: [115, mdiBottleTonic],
  pasta: [88, mdiPasta],
  pear: [120, mdiFruitPear],
  pumpkin: [55, mdiPumpkin],
  rice: [100, mdiRice],
  sack: [68, mdiSack],
  sprout: [135, mdiSprout],
  tea: [160, mdiTea],
  wine: [355, mdiBottleWine],
};

export function drawPoster(subject: string): string | undefined {
  const [hue, sign] = subjects[subject] ?? food[subject] ?? [];
  if (hue === undefined) {
    return undefined;
  }
  const ground = subject in food ? tablecloth(hue) : trunk(hue);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1800" height="1020" viewBox="0 0 600 340" preserveAspectRatio="xMidYMid slice">
    <rect width="600" height="340" fill="${shade(0.88, 0.06, hue)}"/>
    ${ground}
    <circle cx="300" cy="170" r="104" fill="${shade(0.97, 0.018, hue)}"/>
    <path transform="translate(234 104) scale(5.5)" d="${sign}" fill="${shade(0.45, 0.1, hue)}"/>
  </svg>`;
}

/** Its heart is elsewhere for each hue. */
function trunk(hue: number): string {
  const heart = `${60 + ((hue * 7) % 480)} ${hue % 2 ? 330 : 20}`;
  const rings = Array.from({ length: 16 }, (_, ring) => {
    const radius = 14 + ring * 38 + ((ring * ring * 7) % 17);
    return `<ellipse rx="${radius * 1.15}" ry="${radius}" stroke-width="${5 + ((ring * 5) % 9)}"/>`;
  });
  return `<g transform="translate(${heart}) rotate(${hue % 40})" fill="none" stroke="${shade(0.83, 0.075, hue)}">${rings.join('')}</g>`;
}

/** Bands that cross are darker where they do. */
function tablecloth(hue: number): string {
  const bands = Array.from({ length: 8 }, (_, band) => `M${band * 80 + 20} 0V340M0 ${band * 80 + 10}H600`);
  return `<path d="${bands.join('')}" stroke="${shade(0.72, 0.11, hue)}" stroke-width="40" opacity=".35"/>`;
}
