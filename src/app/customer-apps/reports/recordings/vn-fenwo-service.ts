import { Injectable, inject } from '@angular/core';

import type { AudioDetail, AudioRecord } from '../../../../contract/reports';
import { AppIds, OpenAppIds } from '../../../core/open-app-ids';
import { ListQuery, ListReply, itemsPage } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { withDefaults } from '../../../session/with-defaults';

/** Filters for recordings: the mood, and the minimum age of the child. */
export type RecordingFilters = Partial<Record<'sentiment' | 'age', string>>;

/** Defaults for fields that the service may leave out. */
const recordingDefaults = { uploadDate: '', section: '', content: '', username: '' };

/** Requests for voice recordings of children. */
@Injectable({ providedIn: 'root' })
export class VnFenwoService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenAppIds);

  getAudios(
    { by: sort, order, page, perPage: per_page }: ListQuery,
    { sentiment, age }: RecordingFilters,
  ): Promise<ListReply<AudioRecord>> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({
      context_id,
      sort,
      order,
      page,
      per_page,
      app_uid,
      ...(sentiment && { sentiment }),
      ...(age && { age }),
    });
    return itemsPage(this.httpHandler.get(`dizurizev/audio/list?${query}`), recordingDefaults);
  }

  getAudioDetail(id: number, { context_id, app_uid }: AppIds): Promise<AudioDetail> {
    const query = queryStringGenerator({ context_id, app_uid });
    return withDefaults(this.httpHandler.get(path`dizurizev/audio/detail/${id}` + `?${query}`), {
      ...recordingDefaults,
      audio_text: '',
      signedURL: '',
    });
  }
}
