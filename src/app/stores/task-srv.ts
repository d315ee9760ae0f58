import { Injectable, inject } from '@angular/core';

import type { Bit } from '../../contract/basics';
import type { Task, TaskDetail, TaskTemplate } from '../../contract/tasks';
import { ContentSynchronizer } from '../core/content-synchronizer';
import { ListQuery, ListReply, filledRows, listFields } from '../core/paged-list';
import { PlanWords, planBesideOthers, planWords } from '../core/plan-words';
import { filled } from '../session/filled';
import { holdSession } from '../session/hold-session';
import { HttpHandler } from '../session/http-handler';
import { SessionScope } from '../session/session-scope';
import { AttachmentsService, blankTask } from './attachments-service';

const ADDRESS = 'task/taskUpdate';

export const taskWords = ({ title, text, start, end }: Task): PlanWords => planWords(title, text, start, end);

/** Who does it and looks after it, and whether it is done, can be changed along with what it says. */
export type TaskChoices = Partial<Record<'assigned_to' | 'responsible' | 'done', string>>;

/** What is to be done in a box. */
@Injectable({ providedIn: 'root' })
export class TaskSrv {
  private readonly attachmentsService = inject(AttachmentsService);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly httpHandler = inject(HttpHandler);
  /** The latest change of each task that is on its way, by the task's id. */
  private readonly changes = new Map<number, Promise<unknown>>();

  constructor() {
    // Nobody waits for what the user before has left on its way.
    inject(SessionScope).join(() => this.changes.clear());
  }

  /** With the first page come the templates of the tasks that come back again and again. */
  listTasks(objid: number, query: ListQuery): Promise<ListReply<Task> & { templates?: TaskTemplate[] }> {
    const fields = {
      ...listFields(query),
      ...(query.filters && { expired: 'no', completed: 'no', pending: 'no', ...query.filters }),
    };
    return filledRows(this.httpHandler.post(ADDRESS, { action: 'get', objid, ...fields }), blankTask);
  }

  setDone(msgid: number, done: Bit): Promise<Task> {
    return this.queue(msgid, () => this.update({ msgid, done }));
  }

  /** What is not among the words stays as it is. */
  change(id: number, before: PlanWords & TaskChoices, after: PlanWords & TaskChoices): Promise<Task> {
    return this.queue(id, async (checkSession) => {
      const found = await this.find(id);
      checkSession();
      const now = {
        ...taskWords(found),
        assigned_to: found.task_type === 'homework' ? found.assigned_to_group : found.assigned_to,
        responsible: found.responsible,
        done: found.done,
      };
      const { description: text, ...words } = { ...now, ...planBesideOthers(before, after, now) };
      const task = await this.update({ msgid: id, ...words, text });
      const { title, start, end, done, undone, doneby_name } = task;
      // Others may have ticked it off since the cards were drawn.
      const saved = { title, text, content: text, start, end, deadline: end, done, undone, doneby_name };
      this.contentSynchronizer.broadcast('itemChanged', { type: 'task', id, ...saved });
      return task;
    });
  }

  /** As it is now: nothing is told of what others change. */
  async find(id: number): Promise<TaskDetail> {
    const { attachments } = await this.attachmentsService.getTaskAttachments(id);
    return attachments.task;
  }

  /**
   * Sends the changes of one task one after the other. Whoever saves its words says as well whether it is done, and
   * must not undo a tick that is on its way.
   */
  private queue<Result>(id: number, change: (checkSession: () => void) => Promise<Result>): Promise<Result> {
    const checkSession = holdSession();
    const go = () => {
      checkSession();
      return change(checkSession);
    };
    const before = this.changes.get(id);
    const turn = before ? before.then(go, go) : go();
    this.changes.set(id, turn);
    return turn;
  }

  private async update(changes: object): Promise<Task> {
    const reply = this.httpHandler.postChange<Task[]>(ADDRESS, { action: 'update', ...changes });
    const [saved] = await filled(reply, [blankTask]);
    return saved;
  }
}
