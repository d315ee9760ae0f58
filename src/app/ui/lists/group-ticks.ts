import { computed, inject, signal } from '@angular/core';

import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { deleteOnce } from '../../core/once';
import { isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { Translations } from '../../startup/translations';
import { Leaving } from '../dialogs/leaving';
import { noticedSending } from '../dialogs/noticed-sending';
import { HeldList } from '../table/held-list';
import { Change, Choice, withChanges } from './choice';

/** What groups can be in or out of. */
export interface GroupSetting<Group extends Choice> {
  /** All that there are, and those of them that are in. */
  groups(): Promise<readonly [all: readonly Group[], enabled: readonly Group[]]>;
  enable(group: Group): Promise<unknown>;
  disable(group: Group): Promise<unknown>;
}

/** Groups that are ticked one by one. Each tick shows at once, and is sent as soon as those before it are. */
export class GroupTicks<Group extends Choice> {
  private readonly leaving = inject(Leaving);
  private readonly translations = inject(Translations);
  private readonly all = signal<readonly Group[]>([]);
  private readonly present = signal<readonly Group[]>([]);
  /** Not sent yet, or on their way. */
  private readonly changes = signal<readonly Change<Group>[]>([]);
  /** What became of the last tick of each group. */
  private readonly results = signal<readonly (Change<Group> & { failure?: string })[]>([]);
  /** Sent since the groups were asked for: the answer may not know of them. */
  private sent: readonly Change<Group>[] = [];

  readonly loading = new Loading<true>();
  readonly list = new HeldList<Group>(this.loading, this.all);
  readonly enabled = computed(() => withChanges(this.present(), this.changes()));

  /** A page that tells beside each group what went wrong needs no notice of it. */
  constructor(
    private readonly setting: GroupSetting<Group>,
    private readonly sending = noticedSending(),
  ) {}

  /** Whether a tick of the group waits for its answer. */
  isAwaited({ id }: Group): boolean {
    return this.changes().some(({ choice }) => sameId(choice.id, id));
  }

  /** Why the group is not as it was ticked last. */
  failureOf(group: Group): string | undefined {
    const last = this.results().find(({ choice }) => sameId(choice.id, group.id));
    return last && last.isChosen !== isIn(this.enabled(), group) ? last.failure : undefined;
  }

  /** What is there stays until the answer has come, and ticks that are on their way go on. */
  load(): void {
    void this.loading.ask(async (left) => {
      this.sent = [];
      const [all, enabled] = await this.setting.groups();
      if (!left.aborted) {
        this.all.set(all);
        this.present.set(withChanges(enabled, this.sent));
      }
      return true;
    });
  }

  async toggle(group: Group): Promise<void> {
    const isChosen = !isIn(this.enabled(), group);
    this.changes.update((changes) => withLatest(changes, { choice: group, isChosen }));
    if (this.sending.underWay()) {
      return;
    }
    const checkSession = holdSession();
    // Wherever the user goes meanwhile: ticks that wait would be lost with the window.
    const letGo = this.leaving.hold(() => true);
    try {
      for (let [change] = this.changes(); change; [change] = this.changes()) {
        await this.sending.run(async () => {
          checkSession();
          await this.send(change);
        });
        const failure = this.sending.failure()?.error;
        this.results.update((results) => withLatest(results, { ...change, failure }));
        this.changes.update((changes) => changes.filter((other) => other !== change));
      }
    } finally {
      letGo();
    }
  }

  private async send(change: Change<Group>): Promise<void> {
    const { choice: group, isChosen } = change;
    const { groups, enable, disable } = this.setting;
    try {
      await (isChosen
        ? enable(group)
        : deleteOnce(
            () => disable(group),
            async () => !isIn((await groups())[1], group),
          ));
    } catch (failure) {
      // It may have been done all the same, or the group may be gone.
      this.load();
      const words = this.translations.get(isChosen ? 'MISC.NOT_ENABLED' : 'MISC.NOT_DISABLED');
      throw isRefusal(failure) ? { ...failure, error: `${words} ${group.name}. ${failure.error}` } : failure;
    }
    this.sent = withLatest(this.sent, change);
    this.present.update((groups) => withChanges(groups, [change]));
  }
}

/** Of each group the last tick alone counts. */
const withLatest = <Tick extends Change>(changes: readonly Tick[], change: Tick) => [
  ...changes.filter(({ choice }) => !sameId(choice.id, change.choice.id)),
  change,
];

export const isIn = (groups: readonly Choice[], { id }: Choice) =>
  groups.some((group) => sameId(group.id, id));
