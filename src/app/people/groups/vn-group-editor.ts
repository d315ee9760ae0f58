/*
 * Configures one `Editing` object with the functions that read, find, change and create a group.
 * Whether `group` is set decides between changing and creating. Both ways send their request for
 * the box in `contextId` and then broadcast the result, from which the page of groups updates its
 * list without loading it again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Group, GroupCategory } from '../../../contract/groups';
import { BoxSyncService } from '../../core/box-sync-service';
import type { CreateData } from '../../core/create-data';
import { TranslatePipe } from '../../startup/translate-pipe';
import { GroupSrv, groupLabels } from '../../stores/group-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnField } from '../../ui/forms/vn-field';
import { GUESTS } from './categories';

/**
 * The category is a plain string here, hence the cast in `create`.
 */
type GroupValues = Pick<Group, 'name' | 'descr'> & { category: string };

const NEW_GROUP: GroupValues = { name: '', descr: '', category: GUESTS };

/** Dialog that creates a group in the open box, or changes the name and description of a group. */
@Component({
  selector: 'vn-group-editor',
  imports: [TranslatePipe, VnControl, VnDialog, VnEditing, VnField],
  templateUrl: './vn-group-editor.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupEditor {
  private readonly groupSrv = inject(GroupSrv);
  private readonly openId = inject(BoxSyncService).value()?.objid;
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);

  readonly data = input<CreateData>();
  /** The group to change, or `undefined` to create one. */
  readonly group = input<Group>();
  readonly closed = output<unknown>();

  /**
   * The box given by the opener comes before the open one. One of the two must exist, since
   * `Number(undefined)` is NaN.
   */
  private readonly contextId = computed(() => Number(this.data()?.parent ?? this.openId));

  protected readonly editing = new Editing<GroupValues, Group | undefined>({
    // Group 7 gets the key "group 7", a new group in box 12 "group in 12", so drafts for different
    // boxes have different keys.
    key: (group) => `group ${group?.id ?? `in ${this.contextId()}`}`,
    record: this.group,
    values: (group) => {
      const { name, descr, category } = group ?? NEW_GROUP;
      return { name, descr, category };
    },
    name: ({ name }) => name,
    labels: { ...groupLabels, category: 'fixed' },
    find: ({ id }) => this.groupSrv.getGroup(this.contextId(), id),
    // Sends just the name and description, never the category. The broadcast takes both from the
    // response, so that others show what the service has stored.
    change: async (before, { name, descr }, group) => {
      const known = { ...before, id: group.id };
      const saved = await this.groupSrv.update(this.contextId(), known, { name, descr });
      const values = { name: saved.name, descr: saved.descr };
      this.peopleSynchronizer.broadcast('groupChanged', { id: group.id, ...values });
    },
    // The box and the `creation` are fixed once, outside the returned function, so repeated calls
    // of that function share them.
    create: () => {
      const contextId = this.contextId();
      const create = this.groupSrv.creation(contextId);
      return async (values) => {
        const created = await create({ ...values, category: values.category as GroupCategory });
        this.peopleSynchronizer.broadcast('groupAdded', { contextId, group: created.record });
        return created;
      };
    },
  });
}
