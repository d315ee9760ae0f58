import type { Locator, Page } from '@playwright/test';

import type { Caller } from '../callers';

/** Something that a user creates, changes or deletes. Every fault of `deeds/faults.ts` is tried on each of them. */
export interface Deed {
  /**
   * Begins with "renaming", "changing" or "editing" if two people can write in the same text: `same-text.spec.ts` only
   * tries such actions.
   */
  name: string;
  address: string;
  /** Creates the record that the user then changes or deletes. `oldName` is its name at first. */
  prepare?: (anna: Caller, oldName: string, bruno: Caller) => Promise<unknown>;
  /** Opens the form or the confirmation, so that only `field`, `complete` and `send` are left to use. */
  open: (page: Page, oldName: string) => Promise<void>;
  /**
   * The text field to fill in; absent if the action has none, such as deleting. `complete` fills in all other required
   * fields.
   */
  field?: (page: Page) => Locator;
  complete?: (page: Page) => Promise<void>;
  /**
   * The button that sends the request. Of a question with "Yes" and "No" it is `yesButton` itself, not a function around
   * it: `faults.spec.ts` then also closes the question early.
   */
  send: (page: Page, oldName: string) => Locator;
  /** Element that has to disappear after success. By default it is the entry with the old name. */
  gone?: (page: Page, oldName: string) => Locator;
  /** Text in the dialog that confirms success, for actions whose result is in no list on the page. */
  confirmation?: string;
  /** Closes the dialog that stays open afterwards. */
  close?: (page: Page) => Promise<void>;
  request: { base?: 'morvik'; method?: string; path: string; action?: string };
  /** Whether the client repeats the request by itself after a lost connection. For the default see `canRepeat`. */
  isRepeatable?: boolean;
  /** Entries among which the result is looked for. By default the cards of the page. */
  shown?: (page: Page) => Locator;
  /** Loads the records that the service has stored, to compare them with what the page shows. */
  list: (anna: Caller) => Promise<{ name?: string; content?: string }[]>;
}
