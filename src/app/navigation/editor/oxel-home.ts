import type { Cluster, Organization } from '../../../contract/tenant';
import type { OxelTemplate } from '../../stores/plcs-expl-srv';

const PALLIDO = 'pallido';
const KESTRANO = 'kestrano';

/** Whose Oxels are called academies. */
export const isAcademyCluster = (cluster: Cluster | undefined): boolean => cluster?.shortname === KESTRANO;

/** Nobody but an organization has Oxels there. */
export const needsOrganization = (cluster: Cluster | undefined): boolean => cluster?.shortname === PALLIDO;

/** Whether the user is asked where a new Oxel belongs before anything else, given the present cluster. */
export function asksForHome(cluster: Cluster | undefined, isForced = false): boolean {
  return !cluster || needsOrganization(cluster) || !(isForced || isAcademyCluster(cluster));
}

export function isHomeComplete(
  cluster: Cluster | undefined,
  organization: Organization | undefined,
): cluster is Cluster {
  return Boolean(cluster) && (!needsOrganization(cluster) || Boolean(organization));
}

/** An academy begins with the structure in the user's language, if it is offered. */
export function preselectedTemplate(
  cluster: Cluster | undefined,
  offered: readonly OxelTemplate[],
  language: string,
): string {
  const wanted = language === 'en' ? 4 : 3;
  return isAcademyCluster(cluster) && offered.some(({ id }) => id === wanted) ? String(wanted) : '';
}
