import { computed, inject, signal } from '@angular/core';

import { Loading } from '../../core/loading';
import { doOnce } from '../../core/once';
import { isRefusal } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import { noticedSending } from '../dialogs/noticed-sending';
import { UnsavedInput } from '../dialogs/unsaved-input';
import { HeldList } from '../table/held-list';
import { Change, Choice, withChanges } from './choice';

/** A setting that can be enabled or disabled for each group, such as a permission. */
export interface GroupSetting<Group extends Choice> {
  /** Loads all groups, and those for which the setting is enabled. */
  groups(): Promise<readonly [all: readonly Group[], enabled: readonly Group[]]>;
  enable(group: Group): Promise<unknown>;
  disable(group: Group): Promise<unknown>;
}

/**
 * Groups with a checkbox each, which enables a setting for the group. Changes are shown immediately (optimistic
 * update), and saved one after the other.
 */
export class GroupTicks<Group extends Choice> {
  private readonly translations = inject(Translations);
  private readonly unsavedInput = inject(UnsavedInput);
  private readonly all = signal<readonly Group[]>([]);
  private readonly present = signal<readonly Group[]>([]);
  /** Changes that are not saved yet, in the order in which they are sent. */
  private readonly changes = signal<readonly Change<Group>[]>([]);
  /** Result of the last change of each group, with the error if saving failed. */
  private readonly results = signal<readonly (Change<Group> & { failure?: string })[]>([]);
  /**
   * Changes that were saved since the groups were last requested. The response may lack them, so they are applied to
   * it.
   */
  private sent: readonly Change<Group>[] = [];

  readonly loading = new Loading<true>().reloadAfterFailedChange(() => this.load());
  readonly list = new HeldList<Group>(this.loading, this.all);
  readonly enabled = computed(() => withChanges(this.present(), this.changes()));

  /** By default, errors are shown in a dialog. A page that shows them beside each group passes its own `sending`. */
  constructor(
    private readonly setting: GroupSetting<Group>,
    private readonly sending = noticedSending(),
  ) {}

  /** Whether a change of the group is still being saved. */
  isAwaited({ id }: Group): boolean {
    return this.changes().some(({ choice }) => choice.id === id);
  }

  /** Returns the error of the last change of a group. `undefined` if the group has the state that the user wanted. */
  failureOf(group: Group): string | undefined {
    const last = this.results().find(({ choice }) => choice.id === group.id);
    return last && last.isChosen !== isIn(this.enabled(), group) ? last.failure : undefined;
  }

  /** Returns the errors of changes to groups that were deleted meanwhile, and have no row any more. */
  readonly lostFailures = computed(() =>
    this.results().flatMap(({ choice, failure }) => (failure && !isIn(this.all(), choice) ? [failure] : [])),
  );

  /** Reloads the groups. The old ones stay visible until the response arrives, and unsaved changes are kept. */
  load(): void {
    void this.loading.ask(async (abortSignal) => {
      this.sent = [];
      const [all, enabled] = await this.setting.groups();
      if (!abortSignal.aborted) {
        this.all.set(all);
        this.present.set(withChanges(enabled, this.sent));
      }
      return true;
    });
  }

  async toggle(group: Group): Promise<void> {
    const isChosen = !isIn(this.enabled(), group);
    this.changes.update((changes) => withLatest(changes, { choice: group, isChosen }));
    this.results.update((results) => results.filter(({ choice }) => isIn(this.all(), choice)));
    if (this.sending.underWay()) {
      return;
    }
    for (let [change] = this.changes(); change; [change] = this.changes()) {
      const sending = this.sending.run(async () => {
        await this.send(change);
      });
      const unsaved = { kind: 'MISC.UNSAVED_TITLE', name: change.choice.name } as const;
      await this.unsavedInput.whileSaving(sending, unsaved);
      const failure = this.sending.failure()?.error;
      this.results.update((results) => withLatest(results, { ...change, failure }));
      this.changes.update((changes) => changes.filter((other) => other !== change));
    }
  }

  private async send(change: Change<Group>): Promise<void> {
    const { choice: group, isChosen } = change;
    const { groups, enable, disable } = this.setting;
    try {
      await (isChosen
        ? enable(group)
        : doOnce(
            () => disable(group),
            async () => !isIn((await groups())[1], group),
          ));
    } catch (failure) {
      const text = this.translations.get(isChosen ? 'MISC.NOT_ENABLED' : 'MISC.NOT_DISABLED');
      throw isRefusal(failure) ? { ...failure, error: `${text} ${group.name}. ${failure.error}` } : failure;
    }
    this.sent = withLatest(this.sent, change);
    this.present.update((groups) => withChanges(groups, [change]));
  }
}

/** Adds a change, and removes an earlier one of the same group. */
const withLatest = <Item extends Change>(changes: readonly Item[], change: Item) => [
  ...changes.filter(({ choice }) => choice.id !== change.choice.id),
  change,
];

export const isIn = (groups: readonly Choice[], { id }: Choice) => groups.some((group) => group.id === id);
