import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import {
  mdiAccountMultipleOutline,
  mdiCheck,
  mdiDeleteOutline,
  mdiDotsVertical,
  mdiMinusCircleOutline,
  mdiPencilOutline,
} from '@mdi/js';

import type { Group, GroupCategory } from '../../../contract/groups';
import { nextFrame } from '../../core/next-frame';
import { isRefusal } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { noticedSending } from '../../ui/dialogs/noticed-sending';
import { removing } from '../../ui/dialogs/removing';
import type { Removal } from '../../ui/dialogs/vn-removal';
import { VnTick } from '../../ui/forms/vn-tick';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnMenuButton } from '../../ui/vn-menu-button';
import { GroupModalManageService } from '../membership/group-modal-manage-service';
import { ADMINISTRATORS } from './categories';
import { VnFaces } from './vn-faces';

const roles: Partial<Record<GroupCategory, TextKey>> = {
  '0': 'MISC.ROLE_ADMIN',
  '1': 'MISC.ROLE_MEMBER',
  '2': 'MISC.ROLE_GUEST',
};

/** The question before deleting a group. The name of the group stands between the two texts. */
const deletionTexts = [
  'INSIDE_PAGE.APP_GROUPS.DELETE_PANEL.DESCRIPTION',
  'INSIDE_PAGE.APP_GROUPS.DELETE_PANEL.DESCRIPTION_AFTER_GNAME',
] as const;

/** A group of a box, as a tile or as a row: its people, and whether it is active in the box. */
@Component({
  selector: 'vn-group',
  imports: [AboutPipe, MatMenu, MatMenuItem, TranslatePipe, VnFaces, VnIcon, VnMenuButton, VnTick],
  templateUrl: './vn-group.html',
  styleUrl: './vn-group.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    role: 'group',
    '[attr.aria-label]': 'group().name',
    '[class.row]': 'isRow()',
    '[class.active]': 'isActive()',
    '[class.editable]': 'mayEdit()',
  },
})
export class VnGroup {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly groupSrv = inject(GroupSrv);
  private readonly membership = inject(GroupModalManageService);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly remove = removing();
  private readonly switching = noticedSending();
  private readonly translations = inject(Translations);

  readonly group = input.required<Group>();
  readonly contextId = input.required<number>();
  readonly isRow = input(false);

  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly role = computed(() => roles[this.group().category]);
  protected readonly mayEdit = computed(() => this.group().edit === '1');
  /** Whether the group can be deleted. The group of administrators can't, since every box needs it. */
  protected readonly isDispensable = computed(() => this.group().category !== ADMINISTRATORS);
  /** What the user has chosen with the switch, until the service has responded. */
  private readonly wish = signal<boolean | undefined>(undefined);
  protected readonly isActive = computed(() => this.wish() ?? this.group().active === '1');
  protected readonly icons = {
    active: mdiCheck,
    delete: mdiDeleteOutline,
    edit: mdiPencilOutline,
    inactive: mdiMinusCircleOutline,
    more: mdiDotsVertical,
    people: mdiAccountMultipleOutline,
  };

  /**
   * Activates or deactivates the group. If the user clicks again during the request, the latest choice is sent
   * afterwards.
   */
  protected async activate(isActive: boolean): Promise<void> {
    this.wish.set(isActive);
    if (this.switching.underWay()) {
      return;
    }
    const { id } = this.group();
    let saved: Group | undefined;
    await this.switching.run(async () => {
      // On a slow device, starting a request would delay the rendering of the switch.
      await nextFrame();
      try {
        for (let sent: boolean | undefined; sent !== this.wish();) {
          sent = this.wish()!;
          saved = await this.groupSrv.activate(this.contextId(), id, sent);
        }
      } catch (failure) {
        if (isRefusal(failure) && failure.unanswered) {
          // Without a response, it is unknown whether the change was made. Load the current state.
          saved = await this.groupSrv.getGroup(this.contextId(), id).catch(() => saved);
        }
        throw failure;
      }
    });
    if (saved) {
      this.peopleSynchronizer.broadcast('groupChanged', saved);
    }
    this.wish.set(undefined);
  }

  protected editPeople(): void {
    void this.membership.editPeopleIn(this.group(), this.contextId());
  }

  protected showPeople(): void {
    const load = () => import('./vn-group-people').then((m) => m.VnGroupPeople);
    void this.dialogBoxService.open(load, { group: this.group(), contextId: this.contextId() });
  }

  protected edit(): void {
    const load = () => import('./vn-group-editor').then((m) => m.VnGroupEditor);
    void this.dialogBoxService.open(load, { group: this.group(), data: { parent: this.contextId() } });
  }

  protected delete(): void {
    const group = this.group();
    const { id, name } = group;
    const [start, end] = deletionTexts.map((key) => this.translations.get(key));
    const drop = () => this.peopleSynchronizer.broadcast('groupDeleted', { id });
    const removal: Removal = {
      name,
      heading: this.translations.get('MISC.DELETE_GROUP'),
      question: `${start} ${name} ${end}`,
      run: () => this.groupSrv.delete(this.contextId(), group, drop),
      done: 'MISC.DELETED',
    };
    void this.remove(removal, this.element);
  }
}
