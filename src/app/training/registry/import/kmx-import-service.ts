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
import { withDefaults } from '../../../session/with-defaults';
import { OpenTrainingIds } from '../../open-training-ids';

/** Settings for reading a spreadsheet, together with the user, the box and the URL of the file. */
export type ExtractRequest = Readonly<Record<string, string | number>>;

/**
 * Requests for imports of people or things, and of their roles. The service reads a spreadsheet first, and changes the
 * registry only once the user has confirmed.
 */
@Injectable({ providedIn: 'root' })
export class KmxImportService {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly trainingServer = inject(TrainingServer);

  extractEmployees(request: ExtractRequest): Promise<ItemsExtract> {
    return withDefaults(this.trainingServer.withLongTimeout.post('extract/xls?env=production', request), {
      ref_id: '',
      items: [],
      updated_items: [],
      removed_items: [],
      total_count: 0,
      total_count_removed: 0,
    });
  }

  extractExtraModule(request: ExtractRequest): Promise<RolesExtract> {
    return withDefaults(
      this.trainingServer.withLongTimeout.post('extract-module/xls?env=production', request),
      {
        ref_id: '',
        updated_items: [{ tax_code: '', user_name: '', role_list_title: '' }],
      },
    );
  }

  saveExtractedEmployees(ref_id: string): Promise<ImportResult> {
    return this.trainingServer.withLongTimeout.post('confirm/xls?env=production', { ref_id });
  }

  saveExtractedExtraModule(
    ref_id: string,
    import_type: ImportModule,
  ): Promise<ImportResult | RolesImportResult> {
    const { place_id } = this.appIds;
    const query = queryStringGenerator({ env: 'production', import_type, place_id });
    return this.trainingServer.withLongTimeout.post(`confirm-module/xls?${query}`, { ref_id });
  }
}
