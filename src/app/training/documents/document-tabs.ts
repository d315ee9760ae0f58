import type { AppTab } from '../../core/app-record';
import { DOCUMENT_ATTRIBUTE, DOCUMENT_ROLE, DOCUMENT_TYPE } from '../../core/apps';
import type { TextKey } from '../../startup/translations';
import type { ViewTab } from '../../ui/vn-tab-views';

interface DocumentTab extends AppTab {
  readonly title: TextKey;
  /** Where the registry holds people. */
  readonly titleForPeople?: readonly TextKey[];
  readonly load: ViewTab['load'];
}

/** All that the Document app is divided into. Where a tab doesn't tell otherwise, documents are created. */
export const documentTabs: readonly DocumentTab[] = [
  {
    id: '',
    title: 'TRAINING.DOCUMENTS',
    load: () => import('./list/vn-kmx-certificate-app').then((m) => m.VnKmxCertificateApp),
  },
  {
    id: 'courses',
    title: 'TRAINING.DOC_TYPES',
    creates: [DOCUMENT_TYPE],
    load: () => import('./types/vn-kmx-course-app').then((m) => m.VnKmxCourseApp),
  },
  {
    id: 'mansione',
    title: 'PHRASE.GROUPS_TYPES',
    titleForPeople: ['NOUNS.ROLES', 'INSIDE_PAGE.APPS.GROUPS'],
    creates: [DOCUMENT_ROLE],
    load: () => import('./roles/vn-kmx-mansione-app').then((m) => m.VnKmxMansioneApp),
  },
  {
    id: 'designation',
    title: 'NOUNS.ATTRIBUTES',
    titleForPeople: ['NOUNS.DESIGNATIONS'],
    creates: [DOCUMENT_ATTRIBUTE],
    load: () => import('./roles/vn-kmx-designation-app').then((m) => m.VnKmxDesignationApp),
  },
  {
    id: 'stats',
    title: 'TRAINING.STATS',
    load: () => import('./stats/vn-kmx-cert-stats-app').then((m) => m.VnKmxCertStatsApp),
  },
  {
    id: 'api',
    title: 'TRAINING.API_LOG',
    load: () => import('./log/vn-kmx-cert-api-app').then((m) => m.VnKmxCertApiApp),
  },
  {
    id: 'acl',
    title: 'MISC.SETTINGS',
    load: () => import('./rights/vn-kmx-acl').then((m) => m.VnKmxAcl),
  },
];
