import type { Cluster, Organization } from '../../../contract/tenant';
import type { OxelTemplate } from '../../stores/plcs-expl-srv';

const PALLIDO = 'pallido';
const KESTRANO = 'kestrano';

/** Whether a brand calls its Oxels academies. */
export const isAcademyCluster = (cluster: Cluster | undefined): boolean => cluster?.shortname === KESTRANO;

/** Whether only organizations can have Oxels of this brand. */
export const needsOrganization = (cluster: Cluster | undefined): boolean => cluster?.shortname === PALLIDO;

/**
 * Whether the user first has to choose the brand or the organization of a new Oxel. `isForced` skips that step if the
 * current brand is sufficient.
 */
export function asksForHome(cluster: Cluster | undefined, isForced = false): boolean {
  return !cluster || needsOrganization(cluster) || !(isForced || isAcademyCluster(cluster));
}

export function isHomeComplete(
  cluster: Cluster | undefined,
  organization: Organization | undefined,
): cluster is Cluster {
  return Boolean(cluster) && (!needsOrganization(cluster) || Boolean(organization));
}

/** Selects the template of an academy in the user's language, if there is one. */
export function preselectedTemplate(
  cluster: Cluster | undefined,
  offered: readonly OxelTemplate[],
  language: string,
): string {
  const wanted = language === 'en' ? 4 : 3;
  return isAcademyCluster(cluster) && offered.some(({ id }) => id === wanted) ? String(wanted) : '';
}
