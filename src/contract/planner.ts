/*
 * Describes a planner event as plain data.
 */
import type { Bit } from './basics';

export interface PlannerEvent {
  id: number;
  objid: number;
  objname: string;
  title: string;
  descr: string;
  start: string;
  end: string;
  /**
   * Compare with "1", since the text "0" is truthy.
   */
  allday: Bit;
  event: string;
  author: string;
  edit: Bit;
}
