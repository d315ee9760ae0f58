import type { Employee, NamedItem, Shop } from '../../../src/contract/training';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { registryFor } from './asked-scope';
import { registryItems } from './data';
import { employeeRecord, namedItem } from './records';

/** Requests that carry the token of a training app, which determines the registry. */
export const registryRequests: Requests<AskingApp> = {
  signedIn: {
    'GET employees': (ask): { items: (Employee | NamedItem)[]; total_count: number } => {
      const registry = registryFor(ask);
      const { rows, total } = listed(
        registryItems.all.filter(({ boxId }) => boxId === registry.boxId),
        ask.query,
        {
          texts: ({ first_name, last_name }) => [last_name, first_name],
          // Unlike the other lists, that of the registry finds nobody by surname and name together.
          isWhole: Boolean(ask.query.status),
          columns: { last_name: ({ first_name, last_name }) => `${last_name} ${first_name}` },
          filters: {
            open_search_type_value: ({ roleIds }, id) => roleIds.includes(Number(id)),
            status: ({ hasLeft }, status) => (status === 'REMOVED') === Boolean(hasLeft),
            search_contact_type_value: ({ contracts = [] }, id) =>
              id === '0' || contracts.some((contract) => String(contract) === id),
          },
        },
      );
      // The list of the registry itself always has a status. The other lists only offer names.
      return { items: rows.map(ask.query.status ? employeeRecord : namedItem), total_count: total };
    },

    'GET shops': (ask): { items: readonly Shop[] } => ({ items: registryFor(ask).shops }),
  },
};
