import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { DocType } from '../../../../contract/training';
import { TrainingServer } from '../../../core/training-server';
import { Turns } from '../../../core/turns';
import { queryStringGenerator } from '../../../session/query-string';
import { withDefaults } from '../../../session/with-defaults';
import { OpenTrainingIds } from '../../open-training-ids';

/** Requests how many people still need a document of one type. */
@Injectable({ providedIn: 'root' })
export class KmxCourseTodoCountService {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly trainingServer = inject(TrainingServer);

  /**
   * Limits the parallel requests of a page full of counts, since a browser opens only a few connections to a server.
   */
  private readonly turns = new Turns(4);
  /** Emitted when the user retries a failed count, to retry all other failed counts as well. */
  readonly again = new Subject<void>();

  /**
   * Returns the number of people who still need a document of this type. A request that is still waiting for its turn
   * is skipped if `abortSignal` was aborted, since the number is no longer visible.
   */
  async getUpdateCount(
    { id: course_id, type }: Pick<DocType, 'id' | 'type'>,
    abortSignal: AbortSignal,
  ): Promise<number> {
    const appIds = this.appIds.copy();
    const { context_id, place_id, app_uid } = appIds;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      course_id,
      place_id,
      type,
      app_uid,
    });
    const done = await this.turns.take();
    try {
      if (abortSignal.aborted) {
        return 0;
      }
      const server = this.trainingServer.as(appIds).withLongTimeout;
      const reply = server.get<{ course_todo: number }>(`courses-todo?${query}`);
      return (await withDefaults(reply, { course_todo: 0 })).course_todo;
    } finally {
      done();
    }
  }
}
