/* eslint-disable @typescript-eslint/no-unused-vars */
import { Injectable, inject } from '@angular/core';

import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';

/** Opens the dialog of membership, from either side. It tells what it has changed to `PeopleSynchronizer`. */
@Injectable({ providedIn: 'root' })
export class GroupModalManageService {
  private readonly dialogBoxService = inject(DialogBoxService);

  /** The groups of a box that this person belongs to. */
  async editGroupsOf(person: Pick<Member, 'idu' | 'name' | 'surname'>, contextId: number): Promise<void> {
    await this.dialogBoxService.showNotBuilt();
  }

  /** The people of a group. */
  async editPeopleIn(group: Group, contextId: number): Promise<void> {
    await this.dialogBoxService.showNotBuilt();
  }
}
