const METADATA = 'userMetadata';

/** The words for the clusters in the names of the introductions. */
const clusterWords: Record<number, string> = { 1: 'vn', 2: 'ksr', 3: 'pld', 4: 'frandoli' };

export type IntroductionLevel = 'oxel' | 'place' | 'context';

/** The user's own notes of the service, among them the introductions that they have seen. */
export function getUserMetadata(): Record<string, string> | null {
  return JSON.parse(localStorage.getItem(METADATA) ?? 'null');
}

export function keepUserMetadata(metadata: Record<string, string>): void {
  localStorage.setItem(METADATA, JSON.stringify(metadata));
}

/** Notes that the user has seen the introduction to a level of a cluster's tree; "0" means seen. */
export function updateUserMetadata(clusterId: number, level: IntroductionLevel): void {
  const cluster = clusterWords[clusterId];
  if (cluster) {
    keepUserMetadata({ ...getUserMetadata(), [`show_intro_${cluster}_${level}`]: '0' });
  }
}
