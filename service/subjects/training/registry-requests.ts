import type { Employee, Shop } from '../../../src/contract/training';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { registries, registryItems } from './data';
import { employeeRecord } from './records';

/** What an app asks about the registry of its box. */
export const registryRequests: Requests<AskingApp> = {
  signedIn: {
    'GET employees': ({ box, query }): { items: Employee[]; total_count: number } => {
      const { rows, total } = listed(
        registryItems.all.filter(({ boxId }) => boxId === box.id),
        query,
        {
          texts: ({ first_name, last_name }) => [last_name, first_name],
          filters: {
            open_search_type_value: ({ roleIds }, id) => roleIds.includes(Number(id)),
            status: ({ hasLeft }, status) => (status === 'REMOVED') === Boolean(hasLeft),
            search_contact_type_value: ({ isConsultant }, id) => (id === '1') === Boolean(isConsultant),
          },
        },
      );
      return { items: rows.map(employeeRecord), total_count: total };
    },

    'GET shops': ({ box }): { items: readonly Shop[] } => ({
      items: registries.all.find(({ boxId }) => boxId === box.id)?.shops ?? [],
    }),
  },
};
