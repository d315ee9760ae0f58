/*
 * Answers read requests about clusters, organizations and the resources used in them. Cluster
 * lookups go through `clusterNamed` and organization lookups through `organizationFor`, and both
 * refuse instead of returning nothing. Stored organizations pass through `organizationRecord`
 * before they are listed or shown, and `keyedById` turns lists into objects for the response.
 */
import type { Organization } from '../../../src/contract/tenant';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { planWithId } from '../billing/plans';
import type { StoredBox } from '../boxes/data';
import { oxelsOwnedBy, resources } from '../boxes/quota';
import { oxels } from '../boxes/tree';
import { StoredOrganization, clusters, organizationFor, organizationsOf } from './data';

/** Clusters and organizations. */
export const tenantRequests: Requests = {
  open: {
    'GET clusters': () => keyedById(clusters),
    'GET cluster/:shortname': ({ params }) => clusterNamed(params.shortname),
  },
  signedIn: {
    'GET cluster/:shortname/user-resources': ({ user, params }) => {
      // Resolved first, so an unknown cluster is refused before the user's Oxels are collected.
      const cluster = clusterNamed(params.shortname);
      // Leaves out Oxels of organizations, since they count towards the organization's own plan.
      const own = oxelsOwnedBy(user.id).filter(({ organization_id }) => !organization_id);
      return resources(own.filter(({ cluster_id }) => cluster_id === cluster.id));
    },

    'GET organization/my-list': ({ user }) => keyedById(organizationsOf(user).map(organizationRecord)),

    'GET organization/:id': ({ user, params }) => organizationRecord(organizationFor(user, params.id)),

    'GET organization/:id/resources': ({ user, params }) => {
      const { id, planId } = organizationFor(user, params.id);
      const plan = planWithId(planId);
      // Usage counts the Oxels of the whole organization, whoever owns them, and is set against
      // the limits of its plan.
      return resources(
        oxels().filter(({ organization_id }: StoredBox) => organization_id === id),
        {
          allowed_space: plan.allowed_global_spaces,
          allowed_members: plan.allowed_global_members,
          allowed_space_place: plan.allowed_place_spaces,
          allowed_members_place: plan.allowed_place_members,
        },
      );
    },

    'GET organization/:id/settings': ({ user, params }) => {
      const { billing_email, invoices } = organizationFor(user, params.id);
      // The address comes last, so a `billing_email` key among the invoice details can't hide the
      // organization's own.
      return { ...invoices, billing_email };
    },
  },
};

/**
 * The short name has to match exactly, including case.
 */
const clusterNamed = (wanted: string) =>
  clusters.find(({ shortname }) => shortname === wanted) ??
  refuse('Questo cluster non esiste.', "This cluster doesn't exist.");

/**
 * Picks the fields by name, which keeps `people`, `billing_email` and `invoices` out of the
 * response.
 */
export const organizationRecord = ({ id, name, title }: StoredOrganization): Organization => ({
  id,
  name,
  title,
});

/**
 * Organizations 21 and 22 become an object with the keys 21 and 22. Such integer keys are
 * enumerated in ascending order, so the order of the list is lost; an empty list gives an empty
 * object.
 */
function keyedById<Entry extends { id: number }>(entries: readonly Entry[]): Record<number, Entry> {
  return Object.fromEntries(entries.map((entry) => [entry.id, entry]));
}
