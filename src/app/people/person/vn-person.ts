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

import type { Member } from '../../../contract/people';
import { Auth } from '../../session/auth';
import { AddressPipe } from '../../session/address-pipe';
import { TranslatePipe } from '../../startup/translate-pipe';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../ui/focus-beside';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnMenuButton } from '../../ui/vn-menu-button';
import { GroupModalManageService } from '../membership/group-modal-manage-service';

/** A person in a list, as a tile or as a row, and inside a box what can be done with his place in it. */
@Component({
  selector: 'vn-person',
  imports: [AddressPipe, MatMenu, MatMenuItem, RouterLink, TranslatePipe, VnAvatar, VnIcon, VnMenuButton],
  templateUrl: './vn-person.html',
  styleUrl: './vn-person.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.row]': 'isRow()', '[class.inactive]': '!isActive()' },
})
export class VnPerson {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly membership = inject(GroupModalManageService);
  private readonly user = inject(Auth).user;

  readonly person = input.required<Member>();
  /** The box in whose list he stands; '' at the user's root, where nothing can be changed. */
  readonly contextId = input.required<number | ''>();
  readonly isRow = input(false);

  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly name = computed(() => `${this.person().name} ${this.person().surname}`);
  protected readonly isActive = computed(() => this.contextId() === '' || this.person().active === '1');
  protected readonly mayEdit = computed(() => this.person().edit === '1');
  protected readonly mayEditBio = computed(() => this.mayEdit() || this.person().idu === this.user()?.id);
  protected readonly icons = {
    bio: mdiCardAccountDetailsOutline,
    groups: mdiAccountGroupOutline,
    more: mdiDotsVertical,
    remove: mdiAccountRemoveOutline,
  };

  protected showGroups(contextId: number): void {
    const load = () => import('./vn-person-groups').then((m) => m.VnPersonGroups);
    void this.dialogBoxService.open(load, { person: this.person(), contextId });
  }

  protected editGroups(contextId: number): void {
    void this.membership.editGroupsOf(this.person(), contextId);
  }

  protected editBio(contextId: number): void {
    const load = () => import('../profile/vn-edit-bio').then((m) => m.VnEditBio);
    void this.dialogBoxService.open(load, { uid: this.person().uid, contextId });
  }

  protected async remove(contextId: number): Promise<void> {
    const load = () => import('./vn-person-removal').then((m) => m.VnPersonRemoval);
    const goOn = focusBeside(this.element);
    await this.dialogBoxService.open(load, { person: this.person(), contextId });
    await goOn();
  }
}
