import { BreakpointObserver } from '@angular/cdk/layout';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import {
  mdiAccountOutline,
  mdiCameraOutline,
  mdiCardAccountDetailsOutline,
  mdiCellphoneArrowDown,
  mdiChevronDown,
  mdiCogOutline,
  mdiLogout,
  mdiMessageTextOutline,
  mdiReceiptTextOutline,
  mdiShieldAccountOutline,
  mdiStorefrontOutline,
  mdiTranslate,
} from '@mdi/js';

import { appAddress } from '../../core/app-address';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { followBox } from '../../core/follow-box';
import { Loading } from '../../core/loading';
import { AddressPipe } from '../../session/address-pipe';
import { Auth } from '../../session/auth';
import { OutsideStates } from '../../session/outside-states';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PeopleSrv } from '../../stores/people-srv';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLanguageSwitch } from '../../ui/vn-language-switch';
import { VnMenuPanel } from '../../ui/vn-menu-panel';
import { PhoneApp } from '../apps/phone-app';
import { VnPushOffer } from '../push/vn-push-offer';
import { shortName, userLevel } from './person-texts';
import { signOutQuestion } from './sign-out';
import { VnNewsDot } from './vn-news-dot';

/** Menu of the signed-in user, whose button displays their name and their role in the open box. */
@Component({
  selector: 'vn-user-menu',
  imports: [
    AddressPipe,
    MatMenu,
    MatMenuContent,
    MatMenuItem,
    MatMenuTrigger,
    RouterLink,
    TranslatePipe,
    VnAvatar,
    VnIcon,
    VnLanguageSwitch,
    VnMenuPanel,
    VnNewsDot,
    VnPushOffer,
  ],
  templateUrl: './vn-user-menu.html',
  styleUrl: './vn-user-menu.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserMenu {
  private readonly outsideStates = inject(OutsideStates);
  private readonly stateRouter = inject(StateRouter);
  private readonly box = inject(BoxSyncService).value;
  private readonly role = new Loading<{ role: number | string }>();

  /** Whether there are new messages that the user has not looked at yet. */
  readonly news = input.required<boolean>();
  /**
   * Whether to display the user's role in the open box and, in narrow windows, a link to the messages. Wizards do
   * without both.
   */
  readonly besideBox = input(true);

  protected readonly broadcaster = inject(Broadcaster);
  private readonly dialogBoxService = inject(DialogBoxService);
  protected readonly phoneApp = inject(PhoneApp);
  protected readonly user = inject(Auth).user;
  protected readonly shortName = shortName;
  /**
   * Whether the window is narrow. Some menu items exist only then. In wide windows they are removed, not just hidden,
   * since arrow keys would still stop at hidden ones.
   */
  protected readonly narrow = toSignal(inject(BreakpointObserver).observe('(max-width: 1024px)'));

  protected readonly level = computed(() => {
    if (this.role.failure()) {
      return 'Welcome';
    }
    const answer = this.role.answer();
    return answer ? userLevel(answer.role, this.box()?.isOwner ?? false) : '';
  });

  protected readonly icons = {
    download: mdiCellphoneArrowDown,
    language: mdiTranslate,
    logout: mdiLogout,
    messages: mdiMessageTextOutline,
    open: mdiChevronDown,
    orders: mdiReceiptTextOutline,
    picture: mdiCameraOutline,
    plans: mdiCardAccountDetailsOutline,
    privacy: mdiShieldAccountOutline,
    profile: mdiAccountOutline,
    provider: mdiStorefrontOutline,
    settings: mdiCogOutline,
  };

  constructor() {
    // If the user signs out in another window, the question there names what this window would lose.
    signOutQuestion();
    const peopleSrv = inject(PeopleSrv);
    followBox((objid) => {
      // Clear the role in the former box while the new one is loading.
      this.role.clear();
      const user = this.user();
      if (user && objid !== undefined) {
        void this.role.ask(() => peopleSrv.getUserRole(user.id, objid));
      }
    });
  }

  /**
   * URL at which the messages are visible: the current one if an app is open, since they are displayed beside it, or
   * else the dashboard.
   */
  protected messagesAddress(): (string | number)[] {
    const isBesideApp = this.stateRouter.current?.startsWith('vontrelApp');
    return isBesideApp ? [] : appAddress(this.box()?.objid ?? '');
  }

  protected changePicture(): void {
    void this.dialogBoxService.open(() =>
      import('../../people/profile/vn-profile-picture').then((m) => m.VnProfilePicture),
    );
  }

  protected openSettings(page: string): void {
    this.outsideStates.open(`settings.${page}`);
  }
}
