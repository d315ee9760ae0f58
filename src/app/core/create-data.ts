/** What a dialog that creates something is told when it opens. */
export interface CreateData {
  /** The box that a new one goes into; '' makes an Oxel of it. The open box, unless it is told otherwise. */
  parent?: number | '';
  /** What the message is to carry. */
  tab?: 'image' | 'blogging' | 'tasks' | 'internal' | 'planner';
  /** When what it carries begins. */
  start?: Date;
  files?: readonly File[];
  /** Ids of the groups of the open box that it is to reach, until the user chooses others. */
  groups?: readonly number[];
  /** Asked for without a choice: the dialog leaves out its first step. */
  isForced?: boolean;
}

/** Asks for the dialog in which an app creates what it holds. */
export interface AppCreateRequest extends CreateData {
  appId: number;
}
