import { OverlayContainer } from '@angular/cdk/overlay';
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiAccountOffOutline, mdiMessageTextOutline, mdiPencilOutline } from '@mdi/js';

import type { Message, Reply } from '../../../contract/messages';
import type { SharedOxel } from '../../../contract/people';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { FIRST_CHOICE } from '../../core/paged-list';
import { AddressPipe } from '../../session/address-pipe';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageChoice } from '../../stores/message-stream';
import { PeopleSrv } from '../../stores/people-srv';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { DialogOverlays } from '../../ui/dialogs/dialog-overlays';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnMessageStream } from '../../ui/message/vn-message-stream';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { ProfileService } from './profile-service';

/** Options in the select of Oxels that stand for no single Oxel: all Oxels, and nothing chosen yet. */
const ALL = 'all';
const NONE = '';

/**
 * Dialog about the author of a message or a reply. Shows which Oxels the user shares with the author, and what the
 * author wrote in them.
 */
@Component({
  selector: 'vn-profile-popup',
  imports: [
    AddressPipe,
    RouterLink,
    TranslatePipe,
    VnAvatar,
    VnControl,
    VnDialog,
    VnEmpty,
    VnField,
    VnIcon,
    VnLoading,
    VnMessageStream,
  ],
  // The menus of messages have to open inside of the dialog.
  providers: [{ provide: OverlayContainer, useClass: DialogOverlays }],
  templateUrl: './vn-profile-popup.html',
  styleUrl: './vn-profile-popup.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProfilePopup implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly profileService = inject(ProfileService);
  private readonly box = inject(BoxSyncService).value;
  private readonly user = inject(Auth).user;

  readonly author = input.required<Message | Reply>();
  readonly closed = output<unknown>();

  protected readonly oxels = new Loading<SharedOxel[]>();
  protected readonly isUnknown = computed(
    () => this.oxels.failure() !== undefined || this.oxels.answer()?.length === 0,
  );
  /** Value of the select: the id of an Oxel, `ALL` or `NONE`. */
  protected readonly chosen = linkedSignal(() => this.firstChoice(this.oxels.answer() ?? []));
  private readonly oxel = computed(() => this.oxels.answer()?.find(({ id }) => sameId(id, this.chosen())));
  protected readonly choice = computed<MessageChoice | undefined>(() =>
    this.chosen() === NONE ? undefined : { id: this.oxel()?.id ?? '', author: this.author() },
  );

  /** New titles of the author, edited while this dialog is open. The keys are ids of Oxels. */
  private readonly newTitles = signal<Readonly<Record<string, string>>>({});
  protected readonly title = computed(
    () => this.newTitles()[this.chosen()] ?? this.oxel()?.bio?.user_oxel_title ?? '',
  );
  private readonly mayEdit = new Loading<boolean>();
  protected readonly canEditTitle = computed(
    () => this.oxel() !== undefined && (this.isOwn() || this.mayEdit.answer() === true),
  );
  private readonly isOwn = computed(() => this.author().author_id === this.user()?.id);

  protected readonly all = ALL;
  protected readonly icons = {
    choose: mdiMessageTextOutline,
    edit: mdiPencilOutline,
    unknown: mdiAccountOffOutline,
  };

  constructor() {
    effect(() => {
      const oxel = this.oxel();
      untracked(() => {
        this.mayEdit.clear();
        if (oxel && !this.isOwn()) {
          void this.mayEdit.ask(() => this.askMayEdit(oxel.id));
        }
      });
    });
  }

  ngOnInit(): void {
    void this.oxels.ask(() => this.profileService.getSharedOxels(this.author().authoruid));
  }

  protected editTitle(): void {
    const oxel = this.chosen();
    void this.dialogBoxService.open(() => import('./vn-edit-bio').then((m) => m.VnEditBio), {
      uid: this.author().authoruid,
      name: this.author().author,
      contextId: Number(oxel),
      tell: (title) => this.newTitles.update((titles) => ({ ...titles, [oxel]: title })),
    });
  }

  /**
   * Returns the option that is selected at first: the Oxel of the message, else the open one, else `ALL`. For a reply
   * it is `NONE`, since replies don't contain the id of their Oxel.
   */
  private firstChoice(oxels: readonly SharedOxel[]): string {
    const author = this.author();
    if (oxels.length === 0 || !('placeid' in author)) {
      return NONE;
    }
    const candidates = [author.placeid, untracked(this.box)?.realPlaceId];
    return String(candidates.find((id) => oxels.some((oxel) => oxel.id === id)) ?? ALL);
  }

  private async askMayEdit(oxelId: number): Promise<boolean> {
    const { author_id } = this.author();
    const query = { ...FIRST_CHOICE, page: 1 };
    const { data } = await this.peopleSrv.getPeopleList(oxelId, query, { idu: author_id });
    return data.some(({ idu, edit }) => idu === author_id && edit === '1');
  }
}
