import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';

import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { OpenBox, noWriting } from '../../core/open-box';
import type { Place } from '../../stores/box-levels';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSrv } from '../../stores/people-srv';

/** Where a message is written. */
export interface Destination {
  readonly oxel?: Place;
  readonly context?: Place;
}

/** One step of the way to those who will read a message. */
export type Step = 'oxel' | 'context' | 'group';

/** Where the message goes, and to whom: groups of the context, and the people in them. */
@Injectable()
export class Recipients {
  private readonly groupSrv = inject(GroupSrv);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly hasChosen = signal(false);
  private readonly wanted = signal<readonly number[]>([]);

  /** Ids of groups, also while it is not known yet whether they are still there. */
  readonly chosen = this.wanted.asReadonly();

  /** The open box if one may write there, until the user has chosen: then no other one may take its place. */
  readonly destination = linkedSignal<OpenBox | undefined, Destination>({
    source: this.openBox,
    computation: (box, before) => (this.hasChosen() && before ? before.value : destinationAt(box)),
  });
  private readonly contextId = computed(() => this.destination().context?.id);
  /** The open box, as long as another one has to be chosen because nothing can be written there. */
  readonly closedBox = computed(() => {
    const box = this.openBox();
    return box && noWriting(box) && !this.contextId() ? box : undefined;
  });

  /** All groups of the context that can be written to. */
  readonly offered = new Loading<readonly Group[]>();
  /** In the order in which they were chosen. */
  readonly groups = computed(() =>
    this.chosen().flatMap((id) => this.offered.answer()?.filter((group) => group.id === id) ?? []),
  );
  private readonly groupIds = computed(() => this.groups().map(({ id }) => id), { equal: areSame });
  readonly people = new Loading<readonly Member[]>();

  /** A group may be empty. */
  readonly isForNobody = computed(() => this.people.answer()?.length === 0 && !this.people.underWay());

  /** Groups were chosen before, and the service has not told yet whether they are still there. */
  readonly isUnknown = computed(() => this.chosen().length > 0 && !this.offered.answer());
  readonly isLoading = computed(() => this.isUnknown() && !this.offered.failure());

  /** What the user has to choose next. */
  readonly missing = computed((): Step | undefined => {
    const { oxel, context } = this.destination();
    return !oxel ? 'oxel' : !context ? 'context' : this.groups().length === 0 ? 'group' : undefined;
  });

  /** The step that is being chosen, wherever in the message that was asked for. */
  readonly choosing = signal<Step | undefined>(undefined);

  constructor() {
    effect(() => {
      this.contextId();
      untracked(() => {
        // Groups of the former context must not be offered while those of the next one are on their way.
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

  /** Groups belong to a context: without one it is chosen first. */
  ask(step: Step): void {
    this.choosing.set(step === 'group' ? (this.missing() ?? step) : step);
  }

  /** A group may have been switched off since: then nobody can write to it any more. */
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

  /**
   * Goes on with a draft. What was meant for the open box goes elsewhere if nothing can be written there any more, and
   * what was meant for none yet may go there by now.
   */
  resume({ destination, groups }: { destination: Destination; groups: readonly number[] }): void {
    const isClosed = this.closedBox() && sameId(destination.context?.id, this.openBox()?.objid);
    if (destination.oxel && !isClosed) {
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
  if (!box?.objid || noWriting(box)) {
    return {};
  }
  const { objid, realPlaceId, parentid, name, icon, image, place_name, place_image } = box;
  return {
    oxel: { id: Number(realPlaceId), name: place_name, icon: place_image, image: '', placetype: 'place' },
    context: parentid ? { id: objid, name, icon, image, placetype: 'context' } : undefined,
  };
}

const areSame = (one: readonly number[], other: readonly number[]): boolean => String(one) === String(other);
