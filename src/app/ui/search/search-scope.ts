import { Signal, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { Translations } from '../../startup/translations';

/** Describes what a search in the open box covers, such as "In this context and subcontexts". */
export function searchScope(isDeep: () => boolean): Signal<string> {
  const translations = inject(Translations);
  const box = inject(BoxSyncService).value;
  return computed(() => {
    const { objid, parentid } = box() ?? {};
    if (!objid) {
      return translations.get('MISC.IN_ALL_OXELS');
    }
    const here = translations.get(parentid ? 'MISC.IN_CONTEXT' : 'MISC.IN_OXEL');
    return isDeep() ? `${here} ${translations.get('MISC.AND_BELOW')}` : here;
  });
}
