import {
  mdiBowlMixOutline,
  mdiBrushOutline,
  mdiBullhornOutline,
  mdiCardAccountDetailsOutline,
  mdiCertificateOutline,
  mdiFlaskOutline,
  mdiHandSaw,
  mdiHardHat,
  mdiHeartOutline,
  mdiKettleSteamOutline,
  mdiKeyVariant,
  mdiPencilRulerOutline,
  mdiPineTree,
  mdiPuzzleOutline,
  mdiStoolOutline,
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

/** The sign lies on a sawn trunk, whose heart is elsewhere for each hue. */
export function drawPoster(subject: string): string | undefined {
  const [hue, sign] = subjects[subject] ?? [];
  if (hue === undefined) {
    return undefined;
  }
  const heart = `${60 + ((hue * 7) % 480)} ${hue % 2 ? 330 : 20}`;
  const rings = Array.from({ length: 16 }, (_, ring) => {
    const radius = 14 + ring * 38 + ((ring * ring * 7) % 17);
    return `<ellipse rx="${radius * 1.15}" ry="${radius}" stroke-width="${5 + ((ring * 5) % 9)}"/>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1800" height="1020" viewBox="0 0 600 340" preserveAspectRatio="xMidYMid slice">
    <rect width="600" height="340" fill="${shade(0.88, 0.06, hue)}"/>
    <g transform="translate(${heart}) rotate(${hue % 40})" fill="none" stroke="${shade(0.83, 0.075, hue)}">${rings.join('')}</g>
    <circle cx="300" cy="170" r="104" fill="${shade(0.97, 0.018, hue)}"/>
    <path transform="translate(234 104) scale(5.5)" d="${sign}" fill="${shade(0.45, 0.1, hue)}"/>
  </svg>`;
}
