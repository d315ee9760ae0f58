import type { Type } from '@angular/core';

import type { AppTab } from '../../core/app-record';
import { DOCUMENT_ATTRIBUTE, DOCUMENT_ROLE, DOCUMENT_TYPE } from '../../core/apps';
import type { TextKey } from '../../startup/translations';

interface DocumentTab extends AppTab {
  readonly title: TextKey;
  /** Where the registry holds people. */
  readonly titleForPeople?: readonly TextKey[];
  /** Its view, whose code comes when the tab is opened first. Without one it is still to come. */
  readonly load?: () => Promise<Type<unknown>>;
}

/** All that the Document app is divided into. Where a tab doesn't tell otherwise, documents are created. */
export const documentTabs: readonly DocumentTab[] = [
  {
    id: '',
    title: 'TRAINING.DOCUMENTS',
    load: () => import('./list/vn-kmx-certificate-app').then((m) => m.VnKmxCertificateApp),
  },
  { id: 'courses', title: 'TRAINING.DOC_TYPES', creates: [DOCUMENT_TYPE] },
  {
    id: 'mansione',
    title: 'PHRASE.GROUPS_TYPES',
    titleForPeople: ['NOUNS.ROLES', 'INSIDE_PAGE.APPS.GROUPS'],
    creates: [DOCUMENT_ROLE],
  },
  {
    id: 'designation',
    title: 'NOUNS.ATTRIBUTES',
    titleForPeople: ['NOUNS.DESIGNATIONS'],
    creates: [DOCUMENT_ATTRIBUTE],
  },
  { id: 'stats', title: 'TRAINING.STATS' },
  { id: 'api', title: 'TRAINING.API_LOG' },
  { id: 'acl', title: 'TRAINING.SETTINGS' },
];
