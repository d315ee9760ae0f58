/*
 * Shows one person and offers the actions of the card's menu. What is displayed and allowed is
 * computed from the `person` input, the signed-in user and the box that was open when the card was
 * created. Groups and bio are handled in dialogs that load on demand or through
 * `GroupModalManageService`. Removal runs here: it asks first, sends the request, and then either
 * broadcasts an event or leaves the box.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import {
  mdiAccountGroupOutline,
  mdiAccountRemoveOutline,
  mdiCardAccountDetailsOutline,
  mdiDotsVertical,
} from '@mdi/js';

import { BoxSyncService } from '../../core/box-sync-service';
import { fullName } from '../../core/full-name';
import { AddressPipe } from '../../session/address-pipe';
import { Auth } from '../../session/auth';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { ListedMember, PeopleSrv } from '../../stores/people-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { removing } from '../../ui/dialogs/removing';
import type { Removal } from '../../ui/dialogs/vn-removal';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnMenuButton } from '../../ui/vn-menu-button';
import { GroupModalManageService } from '../membership/group-modal-manage-service';

/**
 * Card of a person in the app People, as a tile or as a row. Inside a box, its menu changes the person's groups and bio,
 * or removes the person. To show only who somebody is, use `vn-people`.
 */
@Component({
  selector: 'vn-person, vn-person-tile',
  imports: [
    AboutPipe,
    AddressPipe,
    MatMenu,
    MatMenuItem,
    RouterLink,
    TranslatePipe,
    VnAvatar,
    VnIcon,
    VnMenuButton,
  ],
  templateUrl: './vn-person.html',
  styleUrl: './vn-person.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.row]': 'isRow()', '[class.inactive]': '!isActive()' },
})
export class VnPerson {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly membership = inject(GroupModalManageService);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly remove = removing();
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  /**
   * This is the signal itself, not its value, so `mayEditBio` is computed again when the user
   * changes.
   */
  private readonly user = inject(Auth).user;

  /** Id of the open box. It is '' outside of all boxes, where nothing can be changed. */
  protected readonly contextId = inject(BoxSyncService).value()?.objid ?? '';

  readonly person = input.required<ListedMember>();
  readonly isRow = input(false);

  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly name = computed(() => fullName(this.person()));
  /**
   * Only the string '0' makes somebody inactive, and only inside a box. With `active` '0' the card
   * gets the class `inactive` in a box, but not where `contextId` is ''. A missing value counts as
   * active.
   */
  protected readonly isActive = computed(() => this.contextId === '' || this.person().active !== '0');
  protected readonly mayEdit = computed(() => this.person().edit === '1');
  /**
   * Without the right to edit, users can still change their own bio: if `edit` is '0' and `idu` is
   * the user's id, `mayEdit` is false and this is true.
   */
  protected readonly mayEditBio = computed(() => this.mayEdit() || this.person().idu === this.user()?.id);
  protected readonly icons = {
    bio: mdiCardAccountDetailsOutline,
    groups: mdiAccountGroupOutline,
    more: mdiDotsVertical,
    remove: mdiAccountRemoveOutline,
  };

  /**
   * The id is a parameter, here and in the methods below, because the field `contextId` may be '',
   * which is no valid box id.
   */
  protected showGroups(contextId: number): void {
    // The dynamic import keeps the dialog out of the card's own bundle until somebody opens it.
    const load = () => import('./vn-person-groups').then((m) => m.VnPersonGroups);
    void this.dialogBoxService.open(load, { person: this.person(), contextId });
  }

  protected editGroups(contextId: number): void {
    void this.membership.editGroupsOf(this.person(), contextId);
  }

  protected editBio(contextId: number): void {
    const load = () => import('../profile/vn-edit-bio').then((m) => m.VnEditBio);
    // Bios are requested by `uid`, whereas groups and removal use `idu`, so the two can't be
    // swapped.
    void this.dialogBoxService.open(load, { uid: this.person().uid, name: this.name(), contextId });
  }

  protected async exclude(contextId: number): Promise<void> {
    const { idu } = this.person();
    // Decided before the question is asked, so that `run` and the navigation at the end rely on
    // the same answer.
    const isOneself = idu === this.user()?.id;
    const [asked, here] = [
      this.translations.get('MISC.EXCLUDE_ASKED'),
      this.translations.get('MISC.FROM_HERE'),
    ];
    const removal: Removal = {
      name: this.name(),
      question: `${asked} ${this.name()} ${here}`,
      // If the request fails, the `await` throws and the event is not sent. Users who remove
      // themselves cause no event, as they are taken to the start page instead.
      run: async () => {
        await this.peopleSrv.remove(idu, contextId);
        if (!isOneself) {
          this.peopleSynchronizer.broadcast('personRemoved', { idu });
        }
      },
      progress: 'MISC.SAVING',
      done: 'MISC.EXCLUDED',
    };
    // Navigation waits for the whole removal, and a falsy result leaves users where they are.
    if ((await this.remove(removal, this.element)) && isOneself) {
      // Users who have removed themselves from a box can't stay on its pages.
      void this.stateRouter.go('vontrelApp', {});
    }
  }
}
