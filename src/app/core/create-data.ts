import type { CreationId } from './creations';

/** Input of a dialog that creates something. */
export interface CreateData {
  /** Id of the box that will contain the new item, or `''` to create an Oxel. Defaults to the open box. */
  parent?: number | '';
  /**
   * The kind of attachment with which the message composer opens: `blogging` is a note, `internal` an uploaded
   * document.
   */
  tab?: 'image' | 'blogging' | 'tasks' | 'internal' | 'planner';
  /** Proposed start of an attached event. */
  start?: Date;
  files?: readonly File[];
  /** Ids of groups in the open box that are preselected as recipients. */
  groups?: readonly number[];
  /**
   * Skips the choice of a seller or brand before the form. A new course or product then has no seller, and a new Oxel
   * belongs to the current brand.
   */
  isForced?: boolean;
}

/**
 * Requests the dialog that creates something. `appId` is an id from `creations.ts`: mostly that of an app, but some
 * things have no app of their own.
 */
export interface AppCreateRequest extends CreateData {
  appId: CreationId;
}
