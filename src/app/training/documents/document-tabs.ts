import type { RegistryType } from '../../../contract/training';
import type { AppTab } from '../../core/app-record';
import { DOCUMENT_ATTRIBUTE, DOCUMENT_ROLE, DOCUMENT_TYPE } from '../../core/apps';
import type { TextKey } from '../../startup/translations';
import type { ViewTab } from '../../ui/vn-tab-views';

interface DocumentTab extends AppTab {
  readonly title: readonly TextKey[];
  /** Replaces some of the other properties, such as the title, if the documents belong to people instead of things. */
  readonly forPeople?: Partial<DocumentTab>;
  readonly load: ViewTab['load'];
}

/**
 * The tabs of the Document app. `creates` says what the "+" button creates in a tab, such as a role; without it, "+"
 * offers a document and a document type.
 */
const documentTabs: readonly DocumentTab[] = [
  {
    id: '',
    title: ['TRAINING.DOCUMENTS'],
    load: () => import('./list/vn-kmx-certificate-app').then((m) => m.VnKmxCertificateApp),
  },
  {
    id: 'courses',
    title: ['TRAINING.DOC_TYPES'],
    creates: [DOCUMENT_TYPE],
    load: () => import('./types/vn-kmx-course-app').then((m) => m.VnKmxCourseApp),
  },
  {
    id: 'mansione',
    title: ['PHRASE.GROUPS_TYPES'],
    forPeople: {
      title: ['NOUNS.ROLES', 'INSIDE_PAGE.APPS.GROUPS'],
      createTooltip: 'TRAINING.ADD_ROLE',
    },
    creates: [DOCUMENT_ROLE],
    load: () => import('./roles/vn-kmx-mansione-app').then((m) => m.VnKmxMansioneApp),
  },
  {
    id: 'designation',
    title: ['NOUNS.ATTRIBUTES'],
    forPeople: { title: ['NOUNS.DESIGNATIONS'], createTooltip: 'TRAINING.ADD_POSITION' },
    creates: [DOCUMENT_ATTRIBUTE],
    load: () => import('./roles/vn-kmx-designation-app').then((m) => m.VnKmxDesignationApp),
  },
  {
    id: 'stats',
    title: ['TRAINING.STATS'],
    load: () => import('./stats/vn-kmx-cert-stats-app').then((m) => m.VnKmxCertStatsApp),
  },
  {
    id: 'api',
    title: ['TRAINING.API_LOG'],
    load: () => import('./log/vn-kmx-cert-api-app').then((m) => m.VnKmxCertApiApp),
  },
  {
    id: 'acl',
    title: ['MISC.SETTINGS'],
    load: () => import('./rights/vn-kmx-acl').then((m) => m.VnKmxAcl),
  },
];

const tabsOfPeople = documentTabs.map((tab) => (tab.forPeople ? { ...tab, ...tab.forPeople } : tab));

export const documentTabsFor = (registry?: RegistryType): readonly DocumentTab[] =>
  registry === 'EMPLOYEE' ? tabsOfPeople : documentTabs;
