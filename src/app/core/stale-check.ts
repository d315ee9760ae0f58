import { Injectable, inject } from '@angular/core';

import { RequestFailure, isRefused, unlessRefused } from '../session/failure-styles';
import { Translations } from '../startup/translations';
import { FieldLabels, changedValue } from './field-labels';
import { Normalizers, isSame } from './merge-changes';
import { withinFiveSeconds } from './once';

/** An item that the user wants to delete or confirm. */
export interface CheckedItem<Item extends object, Values extends object> {
  /** The item as the page shows it. */
  readonly item: Item;
  /** Loads its latest version. Resolves to `undefined` if it no longer exists. */
  readonly find: () => Promise<Item | undefined>;
  /** What people have written, chosen or attached in the item, but nothing that is counted or calculated. */
  readonly values: (item: Item) => Values;
  /** How values are compared, if not as text. */
  readonly normalizers?: Normalizers<Values>;
  /** Labels to show the changed values with the failure. Absent if the page itself shows them, by `show` or a reload. */
  readonly labels?: FieldLabels<Values>;
  /** Called with the latest version if somebody else has changed it, to update the lists that still show the old one. */
  readonly show?: (latest: Item) => unknown;
}

interface CheckedDeletion {
  readonly remove: () => Promise<unknown>;
  /** Whether the item no longer exists. Default: whether `find` resolves to `undefined`. */
  readonly isGone?: () => Promise<boolean>;
  /** Removes the item from the lists that still show it, and does what else follows from the deletion. */
  readonly drop?: () => unknown;
}

/**
 * Deletes and confirms items only as the user has seen them. If somebody else has changed an item meanwhile, nothing is
 * sent: the failure shows its latest version, and the user has to decide again. Whoever opens, changes or deletes what is
 * gone is told so.
 */
@Injectable({ providedIn: 'root' })
export class StaleCheck {
  private readonly translations = inject(Translations);
  /** Latest versions that were shown in a failure, by the item that the page still shows. */
  private readonly shown = new WeakMap<object, object>();

  /**
   * Loads what the user has opened from a list. A refusal alone doesn't prove that it is gone: the service may refuse
   * everything, or only this user. So `isGone` looks for it before the failure says so.
   */
  async open<Answer>(load: () => Promise<Answer>, isGone: () => Promise<boolean>): Promise<Answer> {
    try {
      return await load();
    } catch (failure) {
      throw isRefused(failure) && (await withinFiveSeconds(isGone())) ? this.gone() : failure;
    }
  }

  /**
   * Deletes an item. A lost response is no failure if the item is gone afterwards. If it was gone before, or the service
   * refuses to delete it, somebody else has deleted it, or only hidden it from the user. It disappears from the page then
   * as well, but the user isn't told that it was deleted.
   */
  async delete<Item extends object, Values extends object>(
    checked: CheckedItem<Item, Values>,
    { remove, isGone = async () => !(await checked.find()), drop }: CheckedDeletion,
  ): Promise<void> {
    const wasThere = await this.exists(checked);
    let isHidden = false;
    try {
      await remove();
    } catch (failure) {
      if (!(await withinFiveSeconds(isGone()))) {
        throw failure;
      }
      isHidden = !wasThere || isRefused(failure);
    }
    await drop?.();
    if (isHidden) {
      throw this.gone();
    }
  }

  private gone(): RequestFailure {
    return { error: this.translations.get('MISC.GONE'), isGone: true };
  }

  /** Throws a `RequestFailure` if somebody else has changed the item since the user saw it. */
  async check<Item extends object, Values extends object>(checked: CheckedItem<Item, Values>): Promise<void> {
    await this.exists(checked);
  }

  /** Does the same as `check`, and returns whether the item still exists. */
  private async exists<Item extends object, Values extends object>({
    item,
    find,
    values,
    normalizers = {},
    labels,
    show,
  }: CheckedItem<Item, Values>): Promise<boolean> {
    // The service also refuses to load what was deleted. What the user wants to do will show the reason.
    const found = await unlessRefused(find());
    if (!found) {
      return false;
    }
    const [known, now] = [this.shown.get(item) ?? values(item), values(found)] as Record<string, unknown>[];
    // Each response leaves out some fields of an item. Only what both contain can have changed for the user.
    const changed = Object.keys({ ...known, ...now }).filter(
      (name) =>
        known[name] !== undefined &&
        now[name] !== undefined &&
        !isSame(known[name], now[name], normalizers[name as keyof Values]),
    );
    if (changed.length > 0) {
      if (labels) {
        this.shown.set(item, now);
      }
      show?.(found);
      throw {
        error: this.translations.get('MISC.CHANGED_SINCE'),
        changes: labels
          ? changed.flatMap((name) => changedValue([name], { now: now[name] }, labels, this.translations))
          : [],
      } satisfies RequestFailure;
    }
    return true;
  }
}
