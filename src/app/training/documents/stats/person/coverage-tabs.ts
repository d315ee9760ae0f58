/*
 * Defines the tabs of the coverage dialog in display order, and picks the titles that suit the
 * registry type.
 */
import type { RegistryType } from '../../../../../contract/training';
import type { TextKey } from '../../../../startup/translations';

/**
 * `titleForPeople` is present just where the wording differs: "missing" has the same title for
 * employees and things. `as const` keeps the ids literal, so `CoverageTab` follows from this list.
 */
const tabs = [
  { id: 'covered', title: 'TRAINING.COVERED_TYPES', titleForPeople: 'TRAINING.COVERED_COURSES' },
  { id: 'missing', title: 'TRAINING.TYPES_TO_DO' },
  { id: 'byRole', title: 'TRAINING.TYPES_BY_GROUP', titleForPeople: 'TRAINING.TYPES_BY_ROLE' },
  { id: 'byAttribute', title: 'TRAINING.TYPES_BY_ATTRIBUTE', titleForPeople: 'TRAINING.TYPES_BY_POSITION' },
  { id: 'excluded', title: 'TRAINING.EXCLUDED_TYPES' },
] as const;

export type CoverageTab = (typeof tabs)[number]['id'];

/** Tabs of the dialog that shows the documents of one person or thing. */
export const coverageTabs = (registry?: RegistryType): { id: CoverageTab; title: TextKey }[] =>
  tabs.map((tab) => ({
    id: tab.id,
    title: registry === 'EMPLOYEE' && 'titleForPeople' in tab ? tab.titleForPeople : tab.title,
  }));
