import { Injectable, inject } from '@angular/core';

import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { BoxSyncService } from '../../core/box-sync-service';
import { fullName } from '../../core/full-name';
import { Auth } from '../../session/auth';
import { StateRouter } from '../../session/state-router';
import { Translations } from '../../startup/translations';
import { BoxRefresh } from '../../stores/box-refresh';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSrv } from '../../stores/people-srv';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { ADMINISTRATORS } from '../groups/categories';
import { Membership, asChoice } from './membership';

/**
 * Opens the dialog in which users choose the groups of a person, or the people in a group. After saving, the dialog
 * sends an event that updates the lists of people and groups.
 */
@Injectable({ providedIn: 'root' })
export class GroupModalManageService {
  private readonly auth = inject(Auth);
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly groupSrv = inject(GroupSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** Lets the user choose the groups of a box that a person belongs to. */
  async editGroupsOf(person: Pick<Member, 'idu' | 'name' | 'surname'>, contextId: number): Promise<void> {
    const name = fullName(person);
    let isOwn = false;
    await this.open({
      key: `groups of ${person.idu} in ${contextId}`,
      heading: this.translations.get('PHRASE.EDIT_GROUPS_OF') + name,
      name,
      contextId,
      placeholder: this.searchFor('INSIDE_PAGE.APP_FILTERS.GROUP'),
      list: (query) => this.groupSrv.getGroupList(contextId, query),
      present: () => this.peopleSrv.getGroupsOf(person, contextId),
      findMissing: (ids) => this.groupSrv.getMissing(contextId, ids),
      missing: ['MISC.DELETED_GROUP', 'MISC.DELETED_GROUPS'],
      save: async (ids) => {
        await this.peopleSrv.saveGroupsOf(person.idu, contextId, ids);
        isOwn = person.idu === this.auth.user()?.id;
      },
    });
    if (isOwn) {
      await this.followOneself(contextId);
    }
  }

  /** Lets the user choose the people who belong to a group. */
  async editPeopleIn({ id, name, category }: Group, contextId: number): Promise<void> {
    const ownId = this.auth.user()!.id;
    let isResigned = false;
    await this.open({
      key: `people in ${id}`,
      heading: this.translations.get('PHRASE.EDIT_USERS_OF') + name,
      name,
      contextId,
      group: id,
      placeholder: this.searchFor('INSIDE_PAGE.APP_FILTERS.PERSON'),
      needsOne: category === ADMINISTRATORS ? this.translations.get('MISC.NO_ADMINISTRATOR') : undefined,
      list: async (query) => {
        const { data, total } = await this.peopleSrv.getPeopleList(contextId, query);
        return { data: data.map(asChoice), total };
      },
      present: async () => (await this.peopleSrv.getPeopleByGroupId(id, contextId)).map(asChoice),
      findMissing: (ids) => this.peopleSrv.getMissing(contextId, ids),
      missing: ['MISC.DEPARTED_ONE', 'MISC.DEPARTED'],
      save: async (ids) => {
        await this.groupSrv.saveMembers(contextId, id, ids);
        isResigned = category === ADMINISTRATORS && !ids.includes(ownId);
      },
    });
    if (isResigned) {
      await this.followOneself(contextId);
    }
  }

  /**
   * Updates the open box after users have changed their own groups in it. If the service no longer lets them open the
   * box, they are taken to the start page.
   */
  private async followOneself(contextId: number): Promise<void> {
    if (this.openBox()?.objid === contextId && !(await this.boxRefresh.refresh())) {
      await this.stateRouter.go('vontrelApp', {});
    }
  }

  private async open(membership: Membership): Promise<void> {
    await this.dialogBoxService.open(() => import('./vn-membership').then((m) => m.VnMembership), {
      membership,
    });
  }

  private searchFor(what: 'INSIDE_PAGE.APP_FILTERS.GROUP' | 'INSIDE_PAGE.APP_FILTERS.PERSON'): string {
    return `${this.translations.get('INSIDE_PAGE.APP_FILTERS.SEARCH')} ${this.translations.get(what)}`;
  }
}
