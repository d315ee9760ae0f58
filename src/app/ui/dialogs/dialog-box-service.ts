import {
  ApplicationRef,
  Binding,
  EnvironmentInjector,
  Injectable,
  OutputEmitterRef,
  Type,
  computed,
  createComponent,
  inject,
  inputBinding,
  outputBinding,
  signal,
} from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import type { ContextRow, OxelRow } from '../../../contract/boxes';
import type { SeenByRecord } from '../../../contract/messages';
import type { EditorKey } from '../../core/app-record';
import { CreateData, editors } from '../../frame/editors';
import { ApplicationEvents } from '../../session/session-events';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';
import { GenericDialogData, GenericDialogResult, VnGenericDialog } from './vn-generic-dialog';

/** Opens every dialog of the client, each with its code loaded on first use. */
@Injectable({ providedIn: 'root' })
export class DialogBoxService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly translations = inject(Translations);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly open = signal<readonly (() => void)[]>([]);
  private isLoading = false;

  /** Without a phone app to offer, nothing leads to its invite. */
  readonly hasAppInvite = Boolean(this.settings.APP_STORE_URL || this.settings.GOOGLE_PLAY_URL);

  readonly isOpen = computed(() => this.open().length > 0);

  constructor() {
    // Whoever has to sign in again can do nothing more in a dialog of the session before.
    inject(ApplicationEvents)
      .on('auth-loginRequired')
      .subscribe(() => this.hideDialogBox());
  }

  /** A notice or a question. */
  showGenericDialog(data: GenericDialogData): Promise<GenericDialogResult> {
    return this.show(VnGenericDialog, [inputBinding('data', () => data)]);
  }

  /** Tells what went wrong, in the service's words or in ours. */
  async showError(message: string): Promise<void> {
    await this.showGenericDialog({ title: this.translations.get('NOUNS.ERROR'), message, hideCancel: true });
  }

  /** For a dialog with unsaved words that is about to be dismissed. Whatever is no clear yes keeps them. */
  async mayDiscard(): Promise<boolean> {
    const answer = await this.showGenericDialog({
      title: this.translations.get('MISC.UNSAVED_TITLE'),
      message: this.translations.get('MISC.UNSAVED'),
      okLabel: this.translations.get('MISC.KEEP_EDITING'),
      cancelLabel: this.translations.get('PHRASE.LABEL_188'),
    });
    return answer === '';
  }

  /** Opens what creates something; `editor` is its key in the table of editors. */
  async showEditor(editor: EditorKey | undefined, data: CreateData): Promise<void> {
    const load = editor && editors[editor];
    if (load) {
      await this.loadAndShow(load, [inputBinding('data', () => data)]);
    } else {
      await this.showNotBuilt();
    }
  }

  /** Its name, description and picture. */
  async showBoxEditor(box: OxelRow | ContextRow): Promise<void> {
    await this.loadAndShow(
      () => import('../../navigation/editor/vn-box-editor').then((m) => m.VnBoxEditor),
      [inputBinding('box', () => box)],
    );
  }

  /** What else can be done with a box: deleting it. */
  async showBoxOptions(box: OxelRow | ContextRow): Promise<void> {
    await this.loadAndShow(
      () => import('../../navigation/editor/vn-box-options').then((m) => m.VnBoxOptions),
      [inputBinding('box', () => box)],
    );
  }

  /** When something takes place, and what it is. */
  async showEventDetail(event: Extract<Attachment, { type: 'planner' }>): Promise<void> {
    await this.loadAndShow(
      () => import('../attachments/vn-event-dialog').then((m) => m.VnEventDialog),
      [inputBinding('attachment', () => event)],
    );
  }

  /** Who has seen a message. Asks for them anew, and resolves with what was shown last. */
  showMessageViewers(seenBy: SeenByRecord, messageId: string): Promise<SeenByRecord | undefined> {
    return this.loadAndShow(
      () => import('../message/vn-message-seen-by').then((m) => m.VnMessageSeenBy),
      [inputBinding('seenBy', () => seenBy), inputBinding('messageId', () => messageId)],
    );
  }

  /** For what this client does not have yet. */
  async showNotBuilt(): Promise<void> {
    await this.showGenericDialog({
      title: this.translations.get('MISC.NOT_BUILT_TITLE'),
      message: this.translations.get('MISC.NOT_BUILT_ACTION'),
      hideCancel: true,
    });
  }

  async showAppInvite(): Promise<void> {
    await this.loadAndShow(() => import('../../frame/apps/vn-app-invite').then((m) => m.VnAppInvite));
  }

  /** Asks to look at the changed privacy policy, once the first screen has been taken in. */
  showGenericConsentDialog(): void {
    setTimeout(async () => {
      const { VnConsentDialog } = await import('../../frame/vn-consent-dialog');
      await this.show(VnConsentDialog);
    }, 2000);
  }

  hideDialogBox(): void {
    this.open().forEach((dismiss) => dismiss());
  }

  /** For what the user asked for: a second tap while the code is on its way opens nothing twice. */
  private async loadAndShow<Result>(
    load: () => Promise<Type<{ closed: OutputEmitterRef<Result> }>>,
    bindings?: Binding[],
  ): Promise<Result | undefined> {
    if (this.isLoading) {
      return undefined;
    }
    this.isLoading = true;
    const view = await load().catch(() => undefined);
    this.isLoading = false;
    if (!view) {
      await this.showError(this.translations.get('NOTIFICATIONS.ON_ERROR'));
      return undefined;
    }
    return this.show(view, bindings);
  }

  /** Resolves with what the view hands to its `closed`, or with nothing when the dialog is hidden. */
  private show<Result>(
    view: Type<{ closed: OutputEmitterRef<Result> }>,
    bindings: Binding[] = [],
  ): Promise<Result | undefined> {
    return new Promise((resolve) => {
      const close = (result?: Result) => {
        this.open.update((dialogs) => dialogs.filter((other) => other !== close));
        dialog.destroy();
        resolve(result);
      };
      const dialog = createComponent(view, {
        environmentInjector: this.environmentInjector,
        bindings: [...bindings, outputBinding<Result>('closed', close)],
      });
      this.open.update((dialogs) => [...dialogs, close]);
      document.body.append(dialog.location.nativeElement);
      this.application.attachView(dialog.hostView);
    });
  }
}
