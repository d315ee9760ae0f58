import type { Type } from '@angular/core';

/** What each tab of the Document app shows, by its word in addresses. Its code is loaded when the tab is opened first. */
export const documentViews: Readonly<Record<string, (() => Promise<Type<unknown>>) | undefined>> = {
  '': () => import('./list/vn-kmx-certificate-app').then((m) => m.VnKmxCertificateApp),
};
