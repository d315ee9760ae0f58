import type { Organization } from '../../../src/contract/tenant';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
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
      const cluster = clusterNamed(params.shortname);
      // What belongs to an organization is on the plan of that one.
      const own = oxelsOwnedBy(user.id).filter(({ organization_id }) => !organization_id);
      return resources(own.filter(({ cluster_id }) => cluster_id === cluster.id));
    },

    'GET organization/my-list': ({ user }) => keyedById(organizationsOf(user).map(organizationRecord)),

    'GET organization/:id': ({ user, params }) => organizationRecord(organizationFor(user, params.id)),

    'GET organization/:id/resources': ({ user, params }) => {
      const { id } = organizationFor(user, params.id);
      return resources(oxels().filter(({ organization_id }: StoredBox) => organization_id === id));
    },

    'GET organization/:id/settings': ({ user, params }) => {
      const { title, billing_email } = organizationFor(user, params.id);
      return { client_type: 'COMPANY', billing_type: 'INVOICE', invoice_name: title, billing_email };
    },
  },
};

const clusterNamed = (wanted: string) =>
  clusters.find(({ shortname }) => shortname === wanted) ??
  refuse('Questo cluster non esiste.', 'There is no such cluster.');

const organizationRecord = ({
  id,
  name,
  title,
  billing_email,
  cluster,
}: StoredOrganization): Organization => ({ id, name, title, billing_email, cluster });

function keyedById<Entry extends { id: number }>(entries: readonly Entry[]): Record<number, Entry> {
  return Object.fromEntries(entries.map((entry) => [entry.id, entry]));
}
