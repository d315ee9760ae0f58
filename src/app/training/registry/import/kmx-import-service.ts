import { Injectable, inject } from '@angular/core';

import type {
  ImportModule,
  ImportResult,
  ItemsExtract,
  RolesExtract,
  RolesImportResult,
} from '../../../../contract/training';
import { TrainingServer } from '../../../core/training-server';
import { queryStringGenerator } from '../../../session/query-string';
import type { Server } from '../../../session/server';
import { withDefaults } from '../../../session/with-defaults';
import type { TrainingIds } from '../../open-training-ids';

/** Settings for reading a spreadsheet, together with the user, the box and the URL of the file. */
export type ExtractRequest = Readonly<Record<string, string | number>>;

/**
 * Requests for imports of people or things, and of their roles. The service reads a spreadsheet first, and changes the
 * registry only once the user has confirmed.
 */
@Injectable({ providedIn: 'root' })
export class KmxImportService {
  private readonly trainingServer = inject(TrainingServer);

  extractEmployees(request: ExtractRequest, appIds: TrainingIds): Promise<ItemsExtract> {
    return withDefaults(this.serverOf(appIds).post('extract/xls?env=production', request), {
      ref_id: '',
      items: [],
      updated_items: [],
      removed_items: [],
      total_count: 0,
      total_count_removed: 0,
    });
  }

  extractExtraModule(request: ExtractRequest, appIds: TrainingIds): Promise<RolesExtract> {
    return withDefaults(this.serverOf(appIds).post('extract-module/xls?env=production', request), {
      ref_id: '',
      updated_items: [{ tax_code: '', user_name: '', role_list_title: '' }],
    });
  }

  saveExtractedEmployees(ref_id: string, appIds: TrainingIds): Promise<ImportResult> {
    return this.serverOf(appIds).post('confirm/xls?env=production', { ref_id });
  }

  saveExtractedExtraModule(
    ref_id: string,
    import_type: ImportModule,
    appIds: TrainingIds,
  ): Promise<ImportResult | RolesImportResult> {
    const query = queryStringGenerator({ env: 'production', import_type, place_id: appIds.place_id });
    return this.serverOf(appIds).post(`confirm-module/xls?${query}`, { ref_id });
  }

  private serverOf(appIds: TrainingIds): Server {
    return this.trainingServer.as(appIds).withLongTimeout;
  }
}
