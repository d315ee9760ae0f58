import type { Cluster, Organization } from '../../../contract/tenant';
import type { OxelTemplate } from '../../stores/plcs-expl-srv';

const PALLIDO = 'pallido';
const KESTRANO = 'kestrano';

/** Whether a brand calls its Oxels academies. */
export const isAcademyCluster = (cluster: Cluster | undefined): boolean => cluster?.shortname === KESTRANO;

/** Whether only organizations can have Oxels of this brand. */
export const needsOrganization = (cluster: Cluster | undefined): boolean => cluster?.shortname === PALLIDO;

/**
 * Whether the user has to choose the brand or the organization of a new Oxel before its name. With `keepsBrand`, the
 * Oxel belongs to the current brand, which may still require an organization.
 */
export function asksForHome(cluster: Cluster | undefined, keepsBrand = false): boolean {
  return !cluster || needsOrganization(cluster) || !(keepsBrand || isAcademyCluster(cluster));
}

export function isHomeComplete(
  cluster: Cluster | undefined,
  organization: Organization | undefined,
): cluster is Cluster {
  return Boolean(cluster) && (!needsOrganization(cluster) || Boolean(organization));
}

/** Returns the id of the template to preselect: for an academy, the one in the user's language. Otherwise `''`. */
export function preselectedTemplate(
  cluster: Cluster | undefined,
  offered: readonly OxelTemplate[],
  language: string,
): string {
  const wanted = language === 'en' ? 4 : 3;
  return isAcademyCluster(cluster) && offered.some(({ id }) => id === wanted) ? String(wanted) : '';
}
