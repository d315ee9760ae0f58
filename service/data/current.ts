import { firstData } from './first-data';
import type { Data } from './model';

/** Whoever imports it always reads the present data, also after a reset. */
export let data: Data = firstData();

export function resetData(): void {
  data = firstData();
}

export function newId(): number {
  data.lastId += 1;
  return data.lastId;
}
