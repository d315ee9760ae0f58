import { Signal, computed, inject } from '@angular/core';

import { TenantChoice } from '../../session/tenant-choice';

/**
 * Whether the dashboards show orders. Only one brand has them, and only for users who don't act for an organization.
 */
export function hasOrders(): Signal<boolean> {
  const { brand, organizationId } = inject(TenantChoice);
  return computed(() => !organizationId() && brand() === 'kestrano');
}
