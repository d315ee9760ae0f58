import { readStored } from './stored';

const METADATA = 'userMetadata';

/** Abbreviation of each brand by its id, as used in keys such as "show_intro_vn_oxel". */
const brandAbbreviations: Record<number, string> = { 1: 'vn', 2: 'ksr', 3: 'pld', 4: 'frandoli' };

export type IntroductionLevel = 'oxel' | 'place' | 'context';

/**
 * Returns the key-value pairs that the service stores for the user, such as which introductions still have to be shown.
 */
export function getUserMetadata(): Record<string, string> | null {
  return readStored<Record<string, string>>(METADATA, {}) ?? null;
}

export function keepUserMetadata(metadata: Record<string, string>): void {
  localStorage.setItem(METADATA, JSON.stringify(metadata));
}

/** Marks one introduction of a brand as seen, so that it isn't shown again. */
export function updateUserMetadata(clusterId: number, level: IntroductionLevel): void {
  const cluster = brandAbbreviations[clusterId];
  if (cluster) {
    keepUserMetadata({ ...getUserMetadata(), [`show_intro_${cluster}_${level}`]: '0' });
  }
}
