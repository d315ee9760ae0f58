import { Injectable, inject } from '@angular/core';

import type { PlannerEvent } from '../../../contract/planner';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { readTime } from '../../core/dates';
import { sameId } from '../../core/ids';
import { deleteOnce } from '../../core/once';
import { holdSession } from '../../session/hold-session';
import { HttpHandler } from '../../session/http-handler';
import { besideOthers } from '../beside-others';
import { ContentLists } from '../content-lists';

const ADDRESS = 'planner/planUpdate';

/** With its times as the service wants to be told of them. */
export type EventWords = Pick<PlannerEvent, 'title' | 'descr' | 'start' | 'end'>;

export const eventWords = ({ title, descr, start, end }: PlannerEvent): EventWords => ({
  title,
  descr,
  start: readTime(start).toISOString(),
  // Some have none.
  end: end && readTime(end).toISOString(),
});

/** Changes and deletes what stands in the Planner. */
@Injectable({ providedIn: 'root' })
export class EventService {
  private readonly contentLists = inject(ContentLists);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly httpHandler = inject(HttpHandler);

  async change(event: PlannerEvent, before: EventWords, after: EventWords): Promise<void> {
    const checkSession = holdSession();
    const found = await this.find(event);
    checkSession();
    const now = found ? eventWords(found) : before;
    // One of them alone, beside the other that somebody has moved, might end before it starts.
    const { start, end } = after.start === before.start && after.end === before.end ? now : after;
    const body = {
      action: 'update',
      msgid: event.id,
      ...besideOthers(before, after, now),
      start,
      end: end || undefined,
    };
    const [saved] = await this.httpHandler.postChange<PlannerEvent[]>(ADDRESS, body);
    this.contentSynchronizer.broadcast('itemChanged', {
      type: 'planner',
      id: event.id,
      title: saved.title,
      descr: saved.descr,
      start: saved.start,
      end: saved.end,
    });
  }

  async delete(event: PlannerEvent): Promise<void> {
    const { id } = event;
    await deleteOnce(
      () => this.httpHandler.post(ADDRESS, { action: 'delete-cal', msgid: id }),
      async () => !(await this.find(event)),
    );
    this.contentSynchronizer.broadcast('itemDeleted', { type: 'planner', id });
  }

  /** As it is now: the Planner hears nothing of what others change. */
  async find({ id, objid }: PlannerEvent): Promise<PlannerEvent | undefined> {
    return (await this.contentLists.getCalendarEvents(objid)).find((event) => sameId(event.id, id));
  }
}
