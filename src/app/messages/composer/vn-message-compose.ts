import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  afterEveryRender,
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
import { MessageService } from '../../stores/message-service';
import { VnControl } from '../../ui/vn-control';
import { Dismissal, VnDialog } from '../../ui/vn-dialog';
import { VnDropArea } from '../../ui/vn-drop-area';
import { VnField } from '../../ui/vn-field';
import { VnIcon } from '../../ui/vn-icon';
import { AttachmentTab, tabOfApp } from './attachment-kinds';
import { AttachmentSlot } from './attachment-slot';
import { DraftKeeper } from './draft-keeper';
import { Recipients, Step } from './recipients';
import { SentMessage } from './sent-message';
import { VnAttachmentArea } from './vn-attachment-area';
import { VnAttachmentPopup } from './vn-attachment-popup';
import { VnGroupPeopleList } from './vn-group-people-list';
import { VnRecipients } from './vn-recipients';
import { VnSidebarSelection } from './vn-sidebar-selection';

/** What is said when a step was left out. */
const requests: Record<Step, TextKey> = {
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
  private readonly messageService = inject(MessageService);
  private readonly recipients = inject(Recipients);
  private readonly sentMessage = inject(SentMessage);
  private readonly translations = inject(Translations);
  private readonly openBox = inject(BoxSyncService).value;

  readonly data = input<CreateData>({});
  readonly closed = output<unknown>();

  private readonly dialog = viewChild.required<VnDialog<unknown>>('dialog');
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');
  private readonly attachment = viewChild.required<ElementRef<HTMLElement>>('attachment');
  private readonly clip = viewChild.required<ElementRef<HTMLElement>>('clip');
  private isSent = false;

  protected readonly visible = inject(VisibleWindow).value;
  protected readonly message = signal('');
  protected readonly sendEmail = signal(false);
  protected readonly slot = new AttachmentSlot();
  /** What is to come with the message is being chosen. */
  protected readonly openAttachPopup = signal(false);
  protected readonly contextType = signal<Step | undefined>(undefined);
  protected readonly sending = new Sending();
  protected readonly canSend = computed(
    () => this.message() !== '' && !this.openAttachPopup() && this.slot.isReady(),
  );
  protected readonly paperclip = mdiPaperclip;

  constructor() {
    afterRenderEffect(() => {
      this.visible();
      this.showText();
    });
    // What was just tapped may be gone with the step that it led to.
    afterEveryRender(() => {
      if (document.activeElement === document.body) {
        const next = this.attachment().nativeElement.querySelector('input');
        (next ?? this.clip().nativeElement).focus();
      }
    });
    inject(DestroyRef).onDestroy(() => this.keep());
  }

  ngOnInit(): void {
    this.start(this.data());
  }

  /** Only the cross closes it: a slip would take the message out of sight. */
  protected readonly mayDismiss = (by: Dismissal): boolean => {
    this.contextType.set(undefined);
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

  protected attach(tab: AttachmentTab | undefined): void {
    this.openAttachPopup.set(false);
    if (tab && !this.slot.open(tab)) {
      void this.dialogBoxService.showNotBuilt();
    }
  }

  protected async send(): Promise<void> {
    const missing = this.recipients.missing();
    if (missing) {
      await this.askFor(missing);
      return;
    }
    await this.sending.run(async () => {
      const { oxel, context } = this.recipients.destination();
      await this.messageService.sendStreamMsg({
        objid: context!.id,
        to: this.recipients.groups().map((group) => ({ ...group, selected: true })),
        content: this.message() + (this.sendEmail() ? ' @mail' : ''),
        ...this.slot.request(),
      });
      this.isSent = true;
      this.draftKeeper.clear();
      this.dialog().close();
      void this.sentMessage.follow(oxel!, context!);
    });
  }

  protected keep(): void {
    if (this.isSent) {
      return;
    }
    this.draftKeeper.keep({
      content: this.message() || undefined,
      sendEmail: this.sendEmail() || '',
      ...this.slot.keep(),
      recipients: {
        from: this.openBox()?.objid ?? '',
        destination: this.recipients.destination(),
        groups: this.recipients.groups().map(({ id }) => id),
      },
    });
  }

  private start({ tab, files, groups }: CreateData): void {
    const draft = this.draftKeeper.read();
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
      this.attach(tabOfApp[tab ?? 'internal']);
    }
  }

  /** Says what is missing, and leads to it. */
  private async askFor(step: Step): Promise<void> {
    await this.dialogBoxService.showGenericDialog({
      title: '',
      message: this.translations.get(requests[step]),
      okLabel: step === 'group' ? this.translations.get('INSIDE_PAGE.MESSAGES.CHOOSE') : undefined,
      hideCancel: true,
    });
    this.contextType.set(step);
  }
}
