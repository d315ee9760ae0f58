import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';

import type { Group, GroupCategory } from '../../../contract/groups';
import { BoxSyncService } from '../../core/box-sync-service';
import type { CreateData } from '../../core/create-data';
import type { CreateOnce } from '../../core/once';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl, hasWords } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { ToasterService } from '../../ui/toaster-service';
import { GUESTS } from './categories';

/** Creates a group in the open box, or changes what it is called and what it is for. */
@Component({
  selector: 'vn-group-editor',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnSaveBar],
  templateUrl: './vn-group-editor.html',
  styleUrl: './vn-group-editor.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupEditor implements OnInit {
  private readonly groupSrv = inject(GroupSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly toasterService = inject(ToasterService);

  readonly data = input<CreateData>();
  /** The one to change; none creates one. */
  readonly group = input<Group>();
  readonly closed = output<unknown>();

  private readonly contextId = computed(() => Number(this.data()?.parent ?? this.openBox()?.objid));
  private creation?: CreateOnce<Group>;

  /** As it was found, or saved last; none until it has been created. */
  protected readonly before = linkedSignal(() => this.group());
  protected readonly hasWords = hasWords;
  protected readonly name = signal('');
  protected readonly descr = signal('');
  protected readonly category = signal<string>(GUESTS);
  protected readonly changes = computed(() => {
    const { name = '', descr = '' } = this.before() ?? {};
    const isChanged = this.name() !== name || this.descr() !== descr;
    return isChanged ? { name: this.name(), descr: this.descr(), category: this.category() } : undefined;
  });
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `group ${this.before()?.id ?? `in ${this.contextId()}`}`,
    this.changes,
  );

  ngOnInit(): void {
    const { name = '', descr = '', category = GUESTS } = this.unsaved.giveBack() ?? this.group() ?? {};
    this.name.set(name);
    this.descr.set(descr);
    this.category.set(category);
    if (!this.group()) {
      this.creation = this.groupSrv.creation(this.contextId());
    }
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const name = this.name();
    if (await this.saving.run(() => this.write())) {
      this.toasterService.done('MISC.SAVED', name);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.changes()) {
        dialog.close();
      }
    }
  }

  private async write(): Promise<void> {
    const words = { name: this.name(), descr: this.descr() };
    const before = this.before();
    if (before) {
      const { id, name, descr } = await this.groupSrv.update(this.contextId(), before, words);
      this.before.set({ ...before, ...words });
      this.peopleSynchronizer.broadcast('groupChanged', { id, name, descr });
    } else {
      const category = this.category() as GroupCategory;
      const created = await this.groupSrv.create(this.creation!, this.contextId(), words, category);
      this.before.set({ ...created, ...words });
      this.peopleSynchronizer.broadcast('groupAdded', created);
    }
  }
}
