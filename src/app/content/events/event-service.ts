import { Injectable, inject } from '@angular/core';

import type { PlannerEvent } from '../../../contract/planner';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { PlanValues, eventLabels, mergePlanChanges, planValues } from '../../core/plan-values';
import { StaleCheck } from '../../core/stale-check';
import { HttpHandler } from '../../session/http-handler';
import { withDefaults } from '../../session/with-defaults';
import { ContentLists } from '../../stores/content-lists';

const ADDRESS = 'planner/planUpdate';

export const eventValues = ({ title, descr, start, end }: PlannerEvent): PlanValues =>
  planValues(title, descr, start, end);

/** Changes and deletes events of the planner. */
@Injectable({ providedIn: 'root' })
export class EventService {
  private readonly contentLists = inject(ContentLists);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly httpHandler = inject(HttpHandler);
  private readonly staleCheck = inject(StaleCheck);

  async change(event: PlannerEvent, before: PlanValues, after: PlanValues): Promise<void> {
    const found = await this.find(event);
    const now = found ? eventValues(found) : before;
    const { description: descr, title, start, end } = mergePlanChanges(before, after, now);
    // An empty start or end is left out of the request.
    const times = { start: start || undefined, end: end || undefined };
    const body = { action: 'update', msgid: event.id, title, descr, ...times };
    const reply = this.httpHandler.postChange<PlannerEvent[]>(ADDRESS, body);
    const [saved] = await withDefaults(reply, [{ title: '', descr: '', start: '', end: '' }]);
    this.show({ ...saved, id: event.id });
  }

  async delete(event: PlannerEvent): Promise<void> {
    const { id } = event;
    const find = () => this.find(event);
    const show = (latest: PlannerEvent) => this.show(latest);
    await this.staleCheck.delete(
      { item: event, find, values: eventValues, labels: eventLabels, show },
      {
        remove: () => this.httpHandler.post(ADDRESS, { action: 'delete-cal', msgid: id }),
        drop: () => this.drop(id),
      },
    );
  }

  /**
   * Returns the latest version of an event, and updates all lists that show it. If others have deleted the event, removes
   * it from the lists and returns `null`.
   */
  async readAnew(event: PlannerEvent): Promise<PlannerEvent | null> {
    const latest = await this.find(event);
    if (latest) {
      this.show(latest);
    } else {
      this.drop(event.id);
    }
    return latest ?? null;
  }

  /** Reads the current state of an event, since the service doesn't announce changes by other users. */
  async find({ id, objid }: PlannerEvent): Promise<PlannerEvent | undefined> {
    return (await this.contentLists.getCalendarEvents(objid)).find((event) => event.id === id);
  }

  private drop(id: number): void {
    this.contentSynchronizer.broadcast('itemDeleted', { type: 'planner', id });
  }

  private show({ id, title, descr, start, end }: Omit<PlannerEvent, 'objid'>): void {
    this.contentSynchronizer.broadcast('itemChanged', { type: 'planner', id, title, descr, start, end });
  }
}
