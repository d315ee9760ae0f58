import { Injectable, inject } from '@angular/core';

import type { RequestFailure } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { Translations } from '../../startup/translations';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSrv } from '../../stores/people-srv';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import type { Choice } from '../../ui/lists/choice';
import { asChoice } from './membership';

const MAX_NAMES = 5;

export interface ExcludedWithGroup {
  /** Names the people who would leave the box if the group was deleted. Empty if there are none. */
  readonly warning: string;
  /**
   * Removes the people who have lost their last group in the box. Call it after the group was deleted: without a group
   * they could still open the contexts in the box.
   */
  readonly letGo: () => Promise<void>;
}

/**
 * Finds the people who lose their last group in a box, and asks the user to confirm that they are removed from the box
 * and everything in it.
 */
@Injectable({ providedIn: 'root' })
export class Exclusion {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly groupSrv = inject(GroupSrv);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly translations = inject(Translations);

  /** Returns those of `people` who belong to no other group of the box than `groupId`. */
  async among(people: readonly Choice[], groupId: number, contextId: number): Promise<readonly Choice[]> {
    if (people.length === 0) {
      return [];
    }
    const groups = await this.groupSrv.getGroups(contextId);
    const others = groups.map(({ id }) => id).filter((id) => id !== groupId);
    const staying = await this.peopleSrv.getPeopleByGroups(others);
    const ids = new Set(staying.map(({ idu }) => idu));
    return people.filter(({ id }) => !ids.has(id));
  }

  /** Finds out who would leave the box if a group was deleted. */
  async withGroup(id: number, contextId: number): Promise<ExcludedWithGroup> {
    const people = (await this.peopleSrv.getPeopleByGroupId(id)).map(asChoice);
    const leaving = await this.among(people, id, contextId);
    return {
      warning: leaving.length > 0 ? this.tell(leaving) : '',
      letGo: async () => {
        const checkSession = holdSession();
        // Check again who has no other group: somebody may have added these people to another group meanwhile.
        for (const person of await this.among(leaving, id, contextId)) {
          checkSession();
          await this.peopleSrv.remove(person.id, contextId);
        }
      },
    };
  }

  /**
   * Throws a `RequestFailure` that names people who have left the box meanwhile. Adding them to a group would bring them
   * back.
   */
  refuse(people: readonly Choice[]): never {
    const text = people.length === 1 ? 'MISC.DEPARTED_ONE' : 'MISC.DEPARTED';
    throw {
      error: `${this.translations.get(text)} ${namesOf(people)}.`,
      changes: [],
    } satisfies RequestFailure;
  }

  /** Text that names the people who will be removed. */
  private tell(people: readonly Choice[]): string {
    const removed = people.length === 1 ? 'MISC.EXCLUDED_ONE_WITHOUT_GROUP' : 'MISC.EXCLUDED_WITHOUT_GROUP';
    const [who, rest] = [this.translations.get(removed), this.translations.get('MISC.SHARED_STAYS')];
    return `${who} ${namesOf(people)}. ${rest}`;
  }

  /** Asks the user to confirm the removal of `people`. Resolves to `true` if the user agrees. */
  async ask(people: readonly Choice[]): Promise<boolean> {
    const answer = await this.dialogBoxService.showGenericDialog({
      title: this.translations.get('MISC.EXCLUDE'),
      message: this.tell(people),
      okLabel: this.translations.get('MISC.EXCLUDE'),
      destructive: true,
    });
    return answer === true;
  }
}

function namesOf(people: readonly Choice[]): string {
  const names = people.slice(0, MAX_NAMES).map(({ name }) => name);
  const more = people.length > MAX_NAMES ? ` +${people.length - MAX_NAMES}` : '';
  return names.join(', ') + more;
}
