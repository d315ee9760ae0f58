/*
 * Lists the people of a box page by page and, inside a box, its active groups. The list's loader
 * asks `isOnlyActive` whether to restrict the request, and that depends on the user's right in the
 * box and on the chosen filter. Inside a box, a change of that right or a message from the
 * synchronizer updates the list. The open box and the app must be known before the component is
 * created, since its fields read them without a check.
 */
import { ChangeDetectionStrategy, Component, Signal, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { skip } from 'rxjs';

import { mdiCardAccountDetailsOutline, mdiFileAccountOutline } from '@mdi/js';

import type { Group } from '../../contract/groups';
import { Appdatasynch } from '../core/appdatasynch';
import { BoxSyncService } from '../core/box-sync-service';
import { keepChoiceInAddress } from '../core/choice-in-address';
import { Loading } from '../core/loading';
import { nextFrame } from '../core/next-frame';
import { PagedList } from '../core/paged-list';
import { Auth } from '../session/auth';
import { keptSignal } from '../session/kept-signal';
import { TranslatePipe } from '../startup/translate-pipe';
import { GroupSrv } from '../stores/group-srv';
import { ListedMember, PeopleSrv } from '../stores/people-srv';
import { PeopleSynchronizer } from '../stores/people-synchronizer';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { VnTick } from '../ui/forms/vn-tick';
import { VnCardOf } from '../ui/lists/vn-card-of';
import { VnListPage } from '../ui/lists/vn-list-page';
import type { ListView } from '../ui/search/vn-generic-search';
import { VnIcon } from '../ui/vn-icon';
import { VnLoading } from '../ui/vn-loading';
import { VnGroupNames } from './groups/vn-group-names';
import { VnPendingInvitations } from './invitations/vn-pending-invitations';
import { VnPerson } from './person/vn-person';

/** The people of the open box. Outside of all boxes, it lists everybody who shares a box with the user. */
@Component({
  selector: 'vn-people-app',
  imports: [
    TranslatePipe,
    VnCardOf,
    VnGroupNames,
    VnIcon,
    VnListPage,
    VnLoading,
    VnPendingInvitations,
    VnPerson,
    VnTick,
  ],
  templateUrl: './vn-people-app.html',
  styleUrl: './vn-people-app.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPeopleApp {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly groupSrv = inject(GroupSrv);
  private readonly peopleSrv = inject(PeopleSrv);

  private readonly openBox = inject(BoxSyncService).value;
  protected readonly user = inject(Auth).user;
  protected readonly app = inject(Appdatasynch).value()!.app;
  /** Id of the open box, '' at the top level above all Oxels. Opening another box replaces the page. */
  protected readonly contextId = this.openBox()!.objid;
  /**
   * Only administrators can list everybody. Other users see only the people in active groups. The right may be known
   * only after the first people were requested.
   */
  protected readonly isAdministrator = computed(() => this.openBox()?.edit === '1');

  /**
   * The loader reads `isOnlyActive` anew for each request, so a refresh follows a changed right or
   * filter. It must not run before that field, which is initialized after this one.
   */
  protected readonly list = new PagedList<ListedMember>(
    (query) =>
      this.peopleSrv.getPeopleList(this.contextId, query, this.isOnlyActive() ? { active: true } : {}),
    { order: 'datefirst', perPage: 10, filterNames: ['filter'] },
  );
  /**
   * False at the top level. In a box it is true for users without the right, whatever the filter
   * says; for administrators the filter 'active' makes it true and '' makes it false.
   */
  protected readonly isOnlyActive: Signal<boolean> = computed(
    () => this.contextId !== '' && (!this.isAdministrator() || !!this.list.choice().filters?.['filter']),
  );
  protected readonly activeGroups = new Loading<Group[]>().reloadAfterFailedChange();
  protected readonly icons = { bio: mdiCardAccountDetailsOutline, invite: mdiFileAccountOutline };
  protected readonly view = keptSignal<ListView>('peopleView', 'list');

  constructor() {
    const { contextId } = this;
    keepChoiceInAddress(this.list);
    if (contextId !== '') {
      // `toObservable` first emits the current value, which needs no reload, so it is skipped. If
      // the right then turns from false to true and no filter is set, the refresh asks for
      // everybody instead of the active people.
      toObservable(this.isAdministrator)
        .pipe(skip(1), takeUntilDestroyed())
        .subscribe(() => void this.list.refresh());
      void this.activeGroups.ask(() => this.groupSrv.getGroups(contextId, { active: true }));
      const peopleSynchronizer = inject(PeopleSynchronizer);
      // A removed person is taken out of the loaded list by `idu`, without a new request here.
      peopleSynchronizer
        .on('personRemoved')
        .pipe(takeUntilDestroyed())
        .subscribe(({ idu }) => this.list.remove(idu));
      // Other parts of the page depend on the same data, so the groups are loaded again together
      // with the list.
      peopleSynchronizer.changes.pipe(takeUntilDestroyed()).subscribe(() => {
        void this.list.refresh();
        void this.activeGroups.retry();
      });
    }
  }

  protected async showOnlyActive(isOnlyActive: boolean): Promise<void> {
    // On a slow device, starting a request would delay the rendering of the switch.
    await nextFrame();
    // An empty string switches the filter off, because `isOnlyActive` tests only whether the value
    // is truthy.
    void this.list.filterBy({ filter: isOnlyActive ? 'active' : '' });
  }

  /**
   * Needs the numeric id of a box, so the '' of the top level doesn't fit. No `name` is passed,
   * since this is the user's own bio.
   */
  protected editBio(contextId: number): void {
    const load = () => import('./profile/vn-edit-bio').then((m) => m.VnEditBio);
    void this.dialogBoxService.open(load, { uid: this.user()!.uid, contextId });
  }

  protected inviteFromFile(): void {
    // The import sits in a function, so this page requests the dialog's code only when the
    // function is called.
    const load = () => import('./invitations/vn-import-invitations').then((m) => m.VnImportInvitations);
    void this.dialogBoxService.open(load);
  }
}
