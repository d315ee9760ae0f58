import type { ShownGroup } from './shown';
import { content } from './views/content';
import { counts } from './views/counts';
import { dashboard } from './views/dashboard';
import { lists } from './views/lists';
import { notices } from './views/notices';
import { pictures } from './views/pictures';
import { secondNames } from './views/second-names';
import { shop } from './views/shop';

/** Groups of the showcase, in the order of display. */
export const groups: readonly ShownGroup[] = [
  counts,
  lists,
  dashboard,
  content,
  pictures,
  notices,
  shop,
  secondNames,
];
