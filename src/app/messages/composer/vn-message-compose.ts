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

import type { CreateData } from '../../core/create-data';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { Leaving } from '../../ui/dialogs/leaving';
import { VisibleWindow } from '../../ui/dialogs/visible-window';
import { MayDismiss, VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnHoldFocus } from '../../ui/dialogs/vn-hold-focus';
import { VnControl } from '../../ui/forms/vn-control';
import { VnDropArea } from '../../ui/forms/vn-drop-area';
import { VnField } from '../../ui/forms/vn-field';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnIcon } from '../../ui/vn-icon';
import { VnNoWriting } from '../../ui/vn-no-writing';
import type { AttachmentTab } from './attachment-kinds';
import { Composition } from './composition';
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

/** What is said of files that have not arrived. The words of the message are kept. */
const unfinished = {
  title: 'UPLOADS.UNFINISHED_TITLE',
  message: 'UPLOADS.UNFINISHED',
  discard: 'VERBS.CLOSE',
} as const;

/** Where a new message is written. Closing it, or leaving the page, keeps what was written. */
@Component({
  selector: 'vn-message-compose, message-compose',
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
    VnNoWriting,
    VnRecipients,
    VnSidebarSelection,
    VnTick,
  ],
  providers: [Composition, Recipients],
  templateUrl: './vn-message-compose.html',
  styleUrl: './vn-message-compose.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    // A phone ends a page that is out of sight without a further word.
    '(document:visibilitychange)': 'composition.keep()',
    '(window:pagehide)': 'composition.keep()',
    '(document:paste)': 'paste($event)',
  },
})
export class VnMessageCompose implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly sentMessage = inject(SentMessage);
  private readonly translations = inject(Translations);

  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  private readonly dialog = viewChild.required<VnDialog<unknown>>('dialog');
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');
  private readonly clip = viewChild.required<ElementRef<HTMLElement>>('clip');

  protected readonly composition = inject(Composition);
  protected readonly recipients = inject(Recipients);
  protected readonly visible = inject(VisibleWindow).value;
  protected readonly slot = this.composition.slot;
  /** What is to come with the message is being chosen. */
  protected readonly openAttachPopup = signal(false);
  protected readonly isAttaching = this.composition.isAttaching;
  /** The step that is being chosen in the drawer. */
  protected readonly contextType = this.recipients.choosing;
  /** A failure is told beside the button, and in a notice to whoever has left meanwhile. */
  protected readonly sending = new Sending(({ error }) => {
    if (this.destroyRef.destroyed) {
      void this.dialogBoxService.showError(error);
    }
  });
  protected readonly isBusy = computed(() => this.composition.isWaiting() || this.sending.underWay());
  protected readonly isCovered = computed(() => this.contextType() !== undefined || this.isBusy());
  protected readonly canSend = computed(
    () => this.composition.isReady() && !this.recipients.isLoading() && !this.openAttachPopup(),
  );
  /** All else is there, and what comes with a message does not replace it. */
  protected readonly lacksWords = computed(
    () => this.slot.activeTab() !== undefined && this.slot.isReady() && !this.composition.message(),
  );
  protected readonly paperclip = mdiPaperclip;

  constructor() {
    this.destroyRef.onDestroy(inject(Leaving).hold(() => this.slot.hasUnfinished()));
    afterRenderEffect(() => {
      this.visible();
      this.showFocused();
    });
  }

  async ngOnInit(): Promise<void> {
    const { files } = this.data() ?? {};
    const beginning = this.composition.begin(this.data() ?? {});
    const hasToWait = this.composition.isWaiting();
    await beginning;
    if (this.destroyRef.destroyed) {
      return;
    }
    if (hasToWait && !this.isAttaching()) {
      // The dialog gave the focus away while nothing in it could take it.
      afterNextRender(() => this.field().nativeElement.focus(), { injector: this.injector });
    }
    if (files) {
      this.addFiles(files);
    }
  }

  /** No slip closes it, except while one can only wait. The phone's way back at least leaves the drawer. */
  protected readonly mayDismiss: MayDismiss = async (by, over) => {
    if (by === 'slip' && !this.isBusy()) {
      this.contextType.set(undefined);
      return false;
    }
    return this.isBusy() || !this.slot.hasUnfinished() || this.dialogBoxService.mayDiscard(over, unfinished);
  };

  /** The keyboard of a phone covers half of what was there. */
  protected showFocused(): void {
    const { activeElement } = document;
    if (this.body().nativeElement.contains(activeElement)) {
      activeElement!.scrollIntoView({ block: 'nearest' });
    }
  }

  /** They take their room from the text. The browser shows the line that was being written as soon as that has the focus. */
  protected offerKinds(): void {
    this.openAttachPopup.set(true);
    const showLine = () => {
      const offered = document.activeElement as HTMLElement;
      this.field().nativeElement.focus();
      offered.focus();
    };
    afterNextRender(showLine, { injector: this.injector });
  }

  /** Nothing: what was to come along is left out again. */
  protected attach(tab: AttachmentTab | undefined): void {
    this.openAttachPopup.set(false);
    this.isAttaching.set(true);
    if (tab) {
      // Whoever came from a free day may first have found something else that was not sent.
      this.slot.open(tab, undefined, this.data()?.start);
    } else {
      this.slot.clear();
      afterNextRender(() => this.clip().nativeElement.focus(), { injector: this.injector });
    }
  }

  /** Dropped or pasted. */
  protected addFiles(files: readonly File[]): void {
    // What takes none says so, and leaves the keyboard where it is.
    if (this.slot.takesFiles()) {
      this.openAttachPopup.set(false);
      this.isAttaching.set(true);
    }
    this.slot.add(files);
  }

  /** Text that is copied with a picture of itself stays text, and a note takes pictures of the web by itself. */
  protected paste(event: ClipboardEvent): void {
    const { files, types } = event.clipboardData!;
    const isTaken = event.defaultPrevented || types.includes('text/plain');
    if (files.length > 0 && !isTaken && !this.isCovered()) {
      event.preventDefault();
      this.addFiles([...files]);
    }
  }

  protected async send(): Promise<void> {
    const missing = this.recipients.missing();
    if (missing) {
      await this.askFor(missing);
      return;
    }
    const { oxel, context } = this.recipients.destination();
    // Whoever has left meanwhile is busy with something else.
    if (await this.sending.run(() => this.composition.send())) {
      this.dialog().close();
      await this.sentMessage.follow(oxel!, context!);
    }
  }

  /** Says what is missing, and leads to it. */
  private async askFor(step: Step): Promise<void> {
    // Chosen ones may be unknown for now: the drawer tells why.
    if (!this.recipients.isUnknown()) {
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
