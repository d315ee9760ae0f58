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
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { mdiPaperclip } from '@mdi/js';
import { merge } from 'rxjs';

import { comebacks } from '../../core/comebacks';
import type { CreateData } from '../../core/create-data';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { UnsavedInput } from '../../ui/dialogs/unsaved-input';
import { VisibleWindow } from '../../ui/dialogs/visible-window';
import { MayDismiss, VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnTakeFocus } from '../../ui/dialogs/vn-take-focus';
import { VnControl } from '../../ui/forms/vn-control';
import { VnDropArea } from '../../ui/forms/vn-drop-area';
import { VnField } from '../../ui/forms/vn-field';
import { VnTick } from '../../ui/forms/vn-tick';
import { withNames } from '../../ui/say';
import { VnIcon } from '../../ui/vn-icon';
import type { AttachmentTab } from './attachment-kinds';
import { Composition } from './composition';
import { DraftKeeper } from './draft-keeper';
import { keepLine } from './keep-line';
import { Recipients, Step } from './recipients';
import { SentMessage } from './sent-message';
import { VnAttachmentArea } from './vn-attachment-area';
import { VnAttachmentPopup } from './vn-attachment-popup';
import { VnGroupPeopleList } from './vn-group-people-list';
import { VnRecipients } from './vn-recipients';
import { VnSaidAfterTyping } from './vn-said-after-typing';
import { VnSidebarSelection } from './vn-sidebar-selection';

/** Text that reminds the user of a missing step after a click on "Send". */
const reminders: Record<Step, TextKey> = {
  oxel: 'INSIDE_PAGE.MESSAGE_OXEL.SELECT_PLACE',
  context: 'INSIDE_PAGE.MESSAGE_OXEL.FOOTER_SELECT_CONTEXT_3',
  group: 'INSIDE_PAGE.MESSAGES.CHOOSE_GROUP_MSG',
};

/** Question before closing the dialog during uploads. Only the unfinished files are lost; the draft keeps the text. */
const unfinishedUploads = {
  title: 'UPLOADS.UNFINISHED_TITLE',
  message: 'UPLOADS.UNFINISHED',
  discard: 'VERBS.CLOSE',
} as const;

/** Dialog for writing a message. A draft is stored when the user closes it or leaves the page. */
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
    VnTakeFocus,
    VnIcon,
    VnRecipients,
    VnSaidAfterTyping,
    VnSidebarSelection,
    VnTick,
  ],
  providers: [Composition, Recipients],
  templateUrl: './vn-message-compose.html',
  styleUrl: './vn-message-compose.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    // Store the draft as soon as the page is hidden: a phone may then close the page without firing another event.
    '(document:visibilitychange)': 'composition.keep()',
    '(window:pagehide)': 'composition.keep()',
    '(document:paste)': 'paste($event)',
  },
})
export class VnMessageCompose implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly draftKeeper = inject(DraftKeeper);
  private readonly injector = inject(Injector);
  private readonly sentMessage = inject(SentMessage);
  private readonly translations = inject(Translations);

  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  private readonly dialog = viewChild.required<VnDialog<unknown>>('dialog');
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');
  protected readonly attachmentArea = viewChild(VnAttachmentArea);
  private readonly clip = viewChild.required<ElementRef<HTMLElement>>('clip');

  protected readonly composition = inject(Composition);
  protected readonly recipients = inject(Recipients);
  protected readonly visible = inject(VisibleWindow).value;
  protected readonly slot = this.composition.slot;
  /** Whether the tiles for choosing the kind of attachment are shown. */
  protected readonly openAttachPopup = signal(false);
  protected readonly isAttaching = this.composition.isAttaching;
  /** The step whose drawer is open: choosing the Oxel, the context or the groups. */
  protected readonly contextType = this.recipients.choosing;
  /** A failure is shown above the "Send" button or, if the dialog has been closed, in a toast. */
  protected readonly sending = new Sending(({ error }) => {
    if (this.destroyRef.destroyed) {
      const [text, where] = [this.composition.message(), this.translations.get('MISC.MESSAGE_WAITS')];
      this.draftKeeper.notice.show({ kind: 'MISC.MESSAGE', text, error, where });
    }
  });
  protected readonly isBusy = computed(() => this.composition.isWaiting() || this.sending.underWay());
  protected readonly isCovered = computed(() => this.contextType() !== undefined || this.isBusy());
  protected readonly canSend = computed(
    () => this.composition.isReady() && !this.recipients.isLoading() && !this.openAttachPopup(),
  );
  /** What is missing before the message can be sent with its attachment: its text, or a field of the attachment. */
  protected readonly missing = computed(() => {
    if (this.slot.activeTab() !== undefined && this.slot.isReady() && !this.composition.message()) {
      return this.translations.get('INSIDE_PAGE.MESSAGES.MESSAGE_TEXT_REQ');
    }
    const field = this.attachmentArea()?.toComplete();
    return field ? withNames(this.translations.get('MISC.TO_COMPLETE'), [field]) : '';
  });
  protected readonly paperclip = mdiPaperclip;

  constructor() {
    inject(UnsavedInput).add(() =>
      this.slot.unfinished().map(({ name }) => ({ kind: 'UPLOADS.UNFINISHED_TITLE', name })),
    );
    // A draft that may have arrived is complete once its attachment and its recipients are loaded.
    merge(comebacks(), toObservable(this.canSend))
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.lookAgain());
    afterNextRender(() => this.destroyRef.onDestroy(keepLine(this.field().nativeElement)));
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
      // Focus the text field now. While the previous message was being sent, it was inert, so the dialog couldn't focus
      // it on opening.
      afterNextRender(() => this.field().nativeElement.focus(), { injector: this.injector });
    }
    if (files) {
      this.addFiles(files);
    }
  }

  /**
   * Escape, a phone's back button and clicks beside the dialog may be accidental, so they only close an open drawer.
   * While a message is being sent, they close the dialog, since the user could only wait.
   */
  protected readonly mayDismiss: MayDismiss = async (by, abortSignal) => {
    if (by === 'slip' && !this.isBusy()) {
      this.contextType.set(undefined);
      return false;
    }
    return (
      this.isBusy() ||
      this.slot.unfinished().length === 0 ||
      this.dialogBoxService.mayDiscard(abortSignal, unfinishedUploads)
    );
  };

  /** Scrolls the focused field into view, since the keyboard of a phone covers half of the dialog. */
  protected showFocused(): void {
    const { activeElement } = document;
    if (this.body().nativeElement.contains(activeElement)) {
      activeElement!.scrollIntoView({ block: 'nearest' });
    }
  }

  /** Opens the editor of the chosen kind. `undefined` closes the tiles or the editor instead. */
  protected attach(tab: AttachmentTab | undefined): void {
    this.openAttachPopup.set(false);
    this.isAttaching.set(true);
    if (tab) {
      // A new task or event starts at the day or hour that the user clicked in the planner to open this dialog.
      this.slot.open(tab, undefined, this.data()?.start);
    } else {
      this.slot.drop();
      afterNextRender(() => this.clip().nativeElement.focus(), { injector: this.injector });
    }
  }

  /** Adds files that were dropped, pasted or passed to the dialog. */
  protected addFiles(files: readonly File[]): void {
    // Replace the tiles by the editor that receives the files, and let it take the focus.
    if (this.slot.takesFiles()) {
      this.openAttachPopup.set(false);
      this.isAttaching.set(true);
    }
    this.slot.add(files);
  }

  /**
   * Attaches pasted files. They are ignored if the clipboard also contains text, which is pasted instead, or if an
   * editor has already inserted the content.
   */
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
    const send = async () => {
      await this.composition.send();
      if (this.destroyRef.destroyed) {
        this.sentMessage.announce();
      }
    };
    // `run` also returns `false` if the user has closed the dialog meanwhile. Then don't ask whether to open the
    // context of the message.
    if (await this.sending.run(send)) {
      this.dialog().close();
      await this.sentMessage.follow(oxel!, context!);
    }
  }

  /**
   * If the message has arrived although its response was lost, ends as after a success, or tells the user if they have
   * written something else since. Nothing is sent.
   */
  private async lookAgain(): Promise<void> {
    // Once this composer is closed, the next one looks again.
    const canEnd = () =>
      this.canSend() && !this.isBusy() && !this.recipients.missing() && !this.destroyRef.destroyed;
    if (canEnd() && (await this.composition.hasArrived()) && canEnd()) {
      await this.send();
    }
  }

  /** Reminds the user of a missing step, and opens its drawer. */
  private async askFor(step: Step): Promise<void> {
    // Skip the reminder if groups are chosen but couldn't be loaded. The drawer shows the failure.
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
