const METADATA = 'userMetadata';

/** Abbreviations of the brands in the names of introductions, by brand id. */
const clusterWords: Record<number, string> = { 1: 'vn', 2: 'ksr', 3: 'pld', 4: 'frandoli' };

export type IntroductionLevel = 'oxel' | 'place' | 'context';

/** Returns what the service remembers about the user, such as the introductions that were already shown. */
export function getUserMetadata(): Record<string, string> | null {
  return JSON.parse(localStorage.getItem(METADATA) ?? 'null');
}

export function keepUserMetadata(metadata: Record<string, string>): void {
  localStorage.setItem(METADATA, JSON.stringify(metadata));
}

/** Marks the introduction to a level of a brand as seen, which is written as "0". */
export function updateUserMetadata(clusterId: number, level: IntroductionLevel): void {
  const cluster = clusterWords[clusterId];
  if (cluster) {
    keepUserMetadata({ ...getUserMetadata(), [`show_intro_${cluster}_${level}`]: '0' });
  }
}
