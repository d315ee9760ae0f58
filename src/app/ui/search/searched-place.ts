import { Signal, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { Translations } from '../../startup/translations';

/** Names the kind of place that a search covers: "All Oxels", "Oxel" or "Context". */
export function searchedPlace(): Signal<string> {
  const translations = inject(Translations);
  const box = inject(BoxSyncService).value;
  return computed(() => {
    const { objid, parentid } = box() ?? {};
    if (!objid) {
      return translations.get('PHRASE.LABEL_1028');
    }
    return translations.get(parentid ? 'PHRASE.LABEL_1030' : 'PHRASE.LABEL_1029');
  });
}
