import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';

import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import type { OpenBox } from '../../core/open-box';
import type { AnyBox } from '../../stores/box-levels';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSrv } from '../../stores/people-srv';

/** The Oxel and the context that a message is written in. Each is absent until it is chosen. */
export interface Destination {
  readonly oxel?: AnyBox;
  readonly context?: AnyBox;
}

/** The steps in which the user chooses the recipients, in this order. */
export type Step = 'oxel' | 'context' | 'group';

/** Recipients of a message: its context, the chosen groups of that context, and the people in them. */
@Injectable()
export class Recipients {
  private readonly groupSrv = inject(GroupSrv);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly hasChosen = signal(false);
  private readonly wanted = signal<readonly number[]>([]);

  /** Ids of the chosen groups. Some may no longer exist; `groups` leaves these out. */
  readonly chosen = this.wanted.asReadonly();

  /**
   * Where the message goes. At first this is the open box. Once the user has chosen any recipients, it no longer follows
   * the open box.
   */
  readonly destination = linkedSignal<OpenBox | undefined, Destination>({
    source: this.openBox,
    computation: (box, before) => (this.hasChosen() && before ? before.value : destinationAt(box)),
  });
  private readonly contextId = computed(() => this.destination().context?.id);

  /** The groups of the context that can receive messages. */
  readonly offered = new Loading<readonly Group[]>().reloadAfterFailedChange();
  /** The chosen groups that still exist, in the order in which they were chosen. */
  readonly groups = computed(() =>
    this.chosen().flatMap((id) => this.offered.answer()?.filter((group) => group.id === id) ?? []),
  );
  private readonly groupIds = computed(() => this.groups().map(({ id }) => id), { equal: areSame });
  readonly people = new Loading<readonly Member[]>();

  /** Whether the chosen groups have no members. */
  readonly isForNobody = computed(() => this.people.answer()?.length === 0 && !this.people.underWay());

  /**
   * Whether groups are chosen, but it is unknown whether they still exist, since the context's groups aren't loaded.
   */
  readonly isUnknown = computed(() => this.chosen().length > 0 && !this.offered.answer());
  readonly isLoading = computed(() => this.isUnknown() && !this.offered.failure());

  /** The first step that the user still has to do, or `undefined` if the recipients are complete. */
  readonly missing = computed((): Step | undefined => {
    const { oxel, context } = this.destination();
    return !oxel ? 'oxel' : !context ? 'context' : this.groups().length === 0 ? 'group' : undefined;
  });

  /** While the user is choosing the recipients, the step whose drawer is open. */
  readonly choosing = signal<Step | undefined>(undefined);

  constructor() {
    effect(() => {
      this.contextId();
      untracked(() => {
        // Hide the groups of the previous context while those of the new one are loading.
        this.offered.clear();
        this.refresh();
      });
    });
    effect(() => {
      const ids = this.groupIds();
      untracked(() => {
        if (ids.length > 0) {
          void this.people.ask(() => this.peopleSrv.getPeopleByGroups(ids));
        } else {
          this.people.clear();
        }
      });
    });
  }

  /** Opens the drawer of a step. Groups belong to a context, so a missing Oxel or context is chosen first. */
  ask(step: Step): void {
    this.choosing.set(step === 'group' ? (this.missing() ?? step) : step);
  }

  /** Reloads the groups of the context, since a group that was deactivated can't receive messages any more. */
  refresh(): void {
    const id = this.contextId();
    if (id) {
      void this.offered.ask(() => this.groupSrv.getGroups(id, { active: true }));
    }
  }

  moveTo(destination: Destination, groupIds: readonly number[] = []): void {
    this.hasChosen.set(true);
    this.destination.set(destination);
    this.wanted.set(groupIds);
  }

  /** Restores the recipients of a draft. */
  resume({ destination, groups }: { destination: Destination; groups: readonly number[] }): void {
    if (destination.oxel) {
      this.moveTo(destination, groups);
    }
  }

  choose(groupIds: readonly number[]): void {
    this.hasChosen.set(true);
    this.wanted.set(groupIds);
  }

  toggle({ id }: Group): void {
    const ids = this.groupIds();
    this.choose(ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]);
  }
}

function destinationAt(box: OpenBox | undefined): Destination {
  if (!box?.objid) {
    return {};
  }
  const { objid, realPlaceId, parentid, name, icon, image, place_name, place_image } = box;
  return {
    oxel: { id: Number(realPlaceId), name: place_name, icon: place_image, image: '', placetype: 'place' },
    context: parentid ? { id: objid, name, icon, image, placetype: 'context' } : undefined,
  };
}

const areSame = (one: readonly number[], other: readonly number[]): boolean => String(one) === String(other);
