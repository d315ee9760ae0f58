import type { Task } from '../../contract/tasks';
import { FIRST_CHOICE } from '../core/paged-list';
import { isRefused } from '../session/failure-styles';
import type { TaskSrv } from '../stores/task-srv';

/**
 * Returns whether an item has been deleted: `find` doesn't find it, although `list` shows that the service sends other
 * items. If `list` fails, its error is thrown.
 */
export async function isGone(list: () => Promise<unknown>, find: () => Promise<unknown>): Promise<boolean> {
  await list();
  return find().then((found) => !found, isRefused);
}

export const isTaskGone = (taskSrv: TaskSrv, { id, objid }: Pick<Task, 'id' | 'objid'>): Promise<boolean> =>
  isGone(
    () => taskSrv.listTasks(objid, { ...FIRST_CHOICE, page: 1, perPage: 1 }),
    () => taskSrv.find(id),
  );
