import { Signal, computed, inject } from '@angular/core';

import { TenantChoice } from '../../session/tenant-choice';

/** Whether the dashboards tell of orders: in one brand alone, and not in the name of an organization. */
export function hasOrders(): Signal<boolean> {
  const { brand, organizationId } = inject(TenantChoice);
  return computed(() => !organizationId() && brand() === 'kestrano');
}
