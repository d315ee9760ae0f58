import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { DocType } from '../../../../contract/training';
import { TrainingServer } from '../../../core/training-server';
import { Turns } from '../../../core/turns';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';

/** How many people still need a document of one type. */
@Injectable({ providedIn: 'root' })
export class KmxCourseTodoCountService {
  private readonly scope = inject(TrainingScope);
  private readonly trainingServer = inject(TrainingServer);

  /** A browser has few connections to a server. While a whole page is counted, some stay free for all else. */
  private readonly turns = new Turns(4);
  /** Somebody asks again for a count that failed: the others that did are wanted as well. */
  readonly again = new Subject<void>();

  /** Once it is `left`, nobody looks at the answer, and it is not asked for any more. */
  async getUpdateCount(
    { id: course_id, type }: Pick<DocType, 'id' | 'type'>,
    left: AbortSignal,
  ): Promise<number> {
    const { context_id, place_id, app_uid } = this.scope;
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
      if (left.aborted) {
        return 0;
      }
      const reply = await this.trainingServer.patiently.get<{ course_todo?: number }>(
        `courses-todo?${query}`,
      );
      const count = Number(reply.course_todo ?? NaN);
      if (Number.isNaN(count)) {
        // Shown as nobody it would be a lie.
        throw new Error('An answer without a count');
      }
      return count;
    } finally {
      done();
    }
  }
}
