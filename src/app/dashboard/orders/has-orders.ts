import { Signal, computed, inject } from '@angular/core';

import { LocalStorageSrv } from '../../session/local-storage-srv';

/** Whether the dashboards tell of orders: in one brand alone, and not in the name of an organization. */
export function hasOrders(): Signal<boolean> {
  const { cluster, organization } = inject(LocalStorageSrv);
  return computed(() => !organization() && cluster()?.shortname === 'kestrano');
}
