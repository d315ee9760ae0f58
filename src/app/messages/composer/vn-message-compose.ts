import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiPaperclip } from '@mdi/js';

import { BoxSyncService } from '../../core/box-sync-service';
import { DialogBoxService } from '../../core/dialog-box-service';
import type { CreateData } from '../../core/editors';
import { sameId } from '../../core/ids';
import { Sending } from '../../core/sending';
import { VisibleWindow } from '../../core/visible-window';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { VnControl } from '../../ui/vn-control';
import { Dismissal, VnDialog } from '../../ui/vn-dialog';
import { VnDropArea } from '../../ui/vn-drop-area';
import { VnField } from '../../ui/vn-field';
import { VnHoldFocus } from '../../ui/vn-hold-focus';
import { VnIcon } from '../../ui/vn-icon';
import { AttachmentTab, tabOfApp } from './attachment-kinds';
import { AttachmentSlot } from './attachment-slot';
import { Delivery } from './delivery';
import { DraftKeeper } from './draft-keeper';
import { Recipients, Step } from './recipients';
import { SentMessage } from './sent-message';
import { VnAttachmentArea } from './vn-attachment-area';
import { VnAttachmentPopup } from './vn-attachment-popup';
import { VnGroupPeopleList } from './vn-group-people-list';
import { VnRecipients } from './vn-recipients';
import { VnSidebarSelection } from './vn-sidebar-selection';

/** What is said when a step was left out. */
const reminders: Record<Step, TextKey> = {
  oxel: 'INSIDE_PAGE.MESSAGE_OXEL.SELECT_PLACE',
  context: 'INSIDE_PAGE.MESSAGE_OXEL.FOOTER_SELECT_CONTEXT_3',
  group: 'INSIDE_PAGE.MESSAGES.CHOOSE_GROUP_MSG',
};

/** Where a new message is written. Closing it, or leaving the page, keeps what was written. */
@Component({
  selector: 'vn-message-compose',
  imports: [
    TranslatePipe,
    VnAttachmentArea,
    VnAttachmentPopup,
    VnControl,
    VnDialog,
    VnDropArea,
    VnField,
    VnGroupPeopleList,
    VnHoldFocus,
    VnIcon,
    VnRecipients,
    VnSidebarSelection,
  ],
  providers: [Recipients],
  templateUrl: './vn-message-compose.html',
  styleUrl: './vn-message-compose.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[style.--vn-visible-top.px]': 'visible().top',
    '[style.--vn-visible-height.px]': 'visible().height',
    // A phone ends a page that is out of sight without a further word.
    '(document:visibilitychange)': 'keep()',
    '(window:pagehide)': 'keep()',
  },
})
export class VnMessageCompose implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly draftKeeper = inject(DraftKeeper);
  private readonly injector = inject(Injector);
  private readonly recipients = inject(Recipients);
  private readonly sentMessage = inject(SentMessage);
  private readonly translations = inject(Translations);
  private readonly openBox = inject(BoxSyncService).value;

  readonly data = input<CreateData>({});
  readonly closed = output<unknown>();

  private readonly dialog = viewChild.required<VnDialog<unknown>>('dialog');
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');
  private readonly clip = viewChild.required<ElementRef<HTMLElement>>('clip');
  private readonly delivery = new Delivery();
  private isSent = false;

  protected readonly visible = inject(VisibleWindow).value;
  protected readonly message = signal('');
  protected readonly sendEmail = signal(false);
  protected readonly slot = new AttachmentSlot();
  /** What is to come with the message is being chosen. */
  protected readonly openAttachPopup = signal(false);
  /** The user has asked for it in this dialog; a draft brings it back by itself. */
  protected readonly isAttaching = signal(false);
  /** The step that is being chosen in the drawer. */
  protected readonly contextType = signal<Step | undefined>(undefined);
  protected readonly sending = new Sending();
  protected readonly isCovered = computed(() => this.contextType() !== undefined || this.sending.underWay());
  protected readonly canSend = computed(
    () => this.message() !== '' && !this.openAttachPopup() && this.slot.isReady(),
  );
  protected readonly paperclip = mdiPaperclip;

  constructor() {
    afterRenderEffect(() => {
      this.visible();
      this.showText();
    });
    inject(DestroyRef).onDestroy(() => this.keep());
  }

  ngOnInit(): void {
    this.start(this.data());
  }

  /** Only the cross closes it. The phone's way back at least leaves the drawer. */
  protected readonly mayDismiss = (by: Dismissal): boolean => {
    if (by === 'slip') {
      this.contextType.set(undefined);
    }
    return by === 'cross';
  };

  /** The keyboard of a phone covers half of what was there. */
  protected showText(): void {
    const field = this.field().nativeElement;
    if (document.activeElement === field) {
      field.scrollIntoView({ block: 'nearest' });
    }
  }

  protected choose(step: Step): void {
    // Groups belong to a context: without one it is chosen first.
    this.contextType.set(step === 'group' ? (this.recipients.missing() ?? step) : step);
  }

  /** Nothing: what was to come along is left out again. */
  protected attach(tab: AttachmentTab | undefined): void {
    this.openAttachPopup.set(false);
    this.slot.clear();
    this.isAttaching.set(true);
    if (tab) {
      this.openAttachment(tab);
    } else {
      afterNextRender(() => this.clip().nativeElement.focus(), { injector: this.injector });
    }
  }

  protected async send(): Promise<void> {
    const missing = this.recipients.missing();
    if (missing) {
      await this.askFor(missing);
      return;
    }
    const { oxel, context } = this.recipients.destination();
    const isSent = await this.sending.run(async () => {
      const delivery = this.delivery.send({
        objid: context!.id,
        to: this.recipients.groups().map((group) => ({ ...group, selected: true })),
        content: this.message() + (this.sendEmail() ? ' @mail' : ''),
        ...this.slot.request(),
      });
      this.keep();
      await this.draftKeeper.follow(delivery);
      this.isSent = true;
    });
    if (isSent) {
      this.dialog().close();
      await this.sentMessage.follow(oxel!, context!);
    }
  }

  protected keep(): void {
    if (this.isSent) {
      return;
    }
    this.draftKeeper.keep({
      content: this.message() || undefined,
      sendEmail: this.sendEmail() || '',
      ...this.slot.keep(),
      since: this.delivery.since,
      recipients: {
        from: this.openBox()?.objid ?? '',
        destination: this.recipients.destination(),
        groups: this.recipients.chosen(),
      },
    });
  }

  private start({ tab, files, groups }: CreateData): void {
    const draft = this.draftKeeper.read();
    this.delivery.since = draft?.since;
    this.message.set(draft?.content ?? '');
    this.sendEmail.set(draft?.sendEmail === true);
    if (groups) {
      this.recipients.choose(groups);
    } else if (draft && sameId(draft.recipients.from, this.openBox()?.objid)) {
      this.recipients.moveTo(draft.recipients.destination, draft.recipients.groups);
    }
    if (draft?.activeTab) {
      this.slot.open(draft.activeTab, draft.extradata);
    } else if (tab ?? files) {
      this.openAttachment(tabOfApp[tab ?? 'internal']);
    }
  }

  private openAttachment(tab: AttachmentTab): void {
    if (!this.slot.open(tab)) {
      void this.dialogBoxService.showNotBuilt();
    }
  }

  /** Says what is missing, and leads to it. */
  private async askFor(step: Step): Promise<void> {
    if (!this.recipients.isWaiting()) {
      await this.remindOf(step);
    }
    this.contextType.set(step);
  }

  private async remindOf(step: Step): Promise<void> {
    await this.dialogBoxService.showGenericDialog({
      title: '',
      message: this.translations.get(reminders[step]),
      okLabel: step === 'group' ? this.translations.get('INSIDE_PAGE.MESSAGES.CHOOSE') : undefined,
      hideCancel: true,
    });
  }
}
