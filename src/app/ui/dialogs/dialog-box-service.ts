import {
  ApplicationRef,
  EnvironmentInjector,
  Injectable,
  OutputEmitterRef,
  Type,
  afterNextRender,
  computed,
  createComponent,
  inject,
  inputBinding,
  outputBinding,
  signal,
} from '@angular/core';

import type { RequestFailure } from '../../session/failure-styles';
import { reload } from '../../session/new-release';
import { TextKey, Translations } from '../../startup/translations';
import { LazyCode } from '../lazy-code';
import type { DialogInputs } from './dialog-inputs';
import { EarlyTyping } from './early-typing';
import type { Dismissal } from './vn-dialog';
import { GenericDialogData, GenericDialogResult, VnGenericDialog } from './vn-generic-dialog';

/**
 * A view that can be opened as a dialog. When `closed` fires, the view is removed and `open` resolves with the value.
 */
interface DialogView<Result> {
  closed: OutputEmitterRef<Result>;
}

/**
 * Texts of the question whether to discard input. `discard` and `keep` are the labels of its two buttons. Default of
 * `keep`: "Keep editing".
 */
export type Discarding = Readonly<Record<'title' | 'message' | 'discard', TextKey> & { keep?: TextKey }>;

type ResultOf<View> = View extends DialogView<infer Result> ? Result : never;

/** How long a dialog may take to load before another one says so, in milliseconds. */
const PATIENCE = 300;

/** Opens dialogs, and shows general messages and questions. */
@Injectable({ providedIn: 'root' })
export class DialogBoxService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly lazyCode = inject(LazyCode);
  private readonly translations = inject(Translations);
  private readonly shown = signal<readonly (() => void)[]>([]);
  private isLoading = false;
  private typed?: EarlyTyping;
  /** Resolves when the latest message or question is closed. */
  private notice: Promise<unknown> = Promise.resolve();
  private pageChanges = 0;

  /** Number of open dialogs. */
  readonly depth = computed(() => this.shown().length);
  readonly isOpen = computed(() => this.depth() > 0);

  /**
   * Opens a dialog, and loads its code on first use:
   * open(() => import('./vn-box-editor').then((m) => m.VnBoxEditor), { box })
   * Resolves with the value of `closed`, or `undefined` if the user dismissed the dialog. Nothing opens if another
   * dialog is still loading (the user has tapped twice), if the page changes before the code is loaded, or if `load`
   * resolves to `undefined`.
   *
   * What the user types meanwhile is written into the first field of the dialog.
   */
  async open<View extends DialogView<unknown>>(
    load: () => Promise<Type<View> | undefined>,
    ...[inputs]: object extends DialogInputs<View> ? [DialogInputs<View>?] : [DialogInputs<View>]
  ): Promise<ResultOf<View> | undefined> {
    if (this.isLoading) {
      return undefined;
    }
    this.isLoading = true;
    this.typed?.drop();
    const typed = (this.typed = new EarlyTyping());
    const { pageChanges } = this;
    const view = await this.codeOf(load, typed);
    // Wait until messages that were shown in the meantime are closed. The dialog would cover them.
    await this.notice;
    if (!view || pageChanges !== this.pageChanges) {
      this.isLoading = false;
      typed.drop();
      return undefined;
    }
    const isRendered = () => {
      // Until now, further taps could reach the button that opens the dialog.
      this.isLoading = false;
      // `show` has added the dialog as the last element.
      typed.dialog = document.body.lastElementChild!;
    };
    afterNextRender(isRendered, { injector: this.environmentInjector });
    const result = await this.show(view as Type<unknown> as Type<DialogView<ResultOf<View>>>, inputs);
    typed.drop();
    return result;
  }

  /**
   * Shows a message or question. Aborting `over` closes it, for example when the question no longer matters. Nothing is
   * shown if it was aborted before.
   */
  async showGenericDialog(data: GenericDialogData, over?: AbortSignal): Promise<GenericDialogResult> {
    if (over?.aborted) {
      return undefined;
    }
    const answer = this.show(VnGenericDialog, { data }, over);
    this.notice = answer;
    return answer;
  }

  /**
   * Shows a success message. Resolves to `false` if the user has left the page before closing the message. `viewSignal`
   * is aborted when the view that shows the message is destroyed.
   */
  async showNotice(data: { title: string; message: string }, viewSignal: AbortSignal): Promise<boolean> {
    const { pageChanges } = this;
    await this.showGenericDialog({ ...data, hideCancel: true }, viewSignal);
    return !viewSignal.aborted && pageChanges === this.pageChanges;
  }

  /** Shows an error. `message` comes from the service or is already translated. */
  async showError(message: string): Promise<void> {
    await this.showGenericDialog({ title: this.translations.get('NOUNS.ERROR'), message, hideCancel: true });
  }

  /**
   * Shows a failure. If a new release is the reason, offers to reload the page, or to open `address` in that release.
   */
  async showFailure({ error, isReplaced }: RequestFailure, address?: string): Promise<void> {
    if (!isReplaced) {
      await this.showError(error);
      return;
    }
    const okLabel = this.translations.get('RELEASE.RELOAD');
    const answer = await this.showGenericDialog({ title: '', message: error, okLabel });
    if (answer) {
      reload(address);
    }
  }

  /** Asks whether unsaved input may be discarded. Dismissing the question keeps the input. */
  async mayDiscard(over: AbortSignal, texts: Discarding = unsaved): Promise<boolean> {
    const data = {
      title: this.translations.get(texts.title),
      message: this.translations.get(texts.message),
      okLabel: this.translations.get(texts.keep ?? 'MISC.KEEP_EDITING'),
      cancelLabel: this.translations.get(texts.discard),
    };
    const answer = await this.showGenericDialog(data, over);
    return answer === '';
  }

  /** Closes all dialogs, because another page opens. */
  hideDialogBox(): void {
    this.pageChanges += 1;
    this.shown().forEach((dismiss) => dismiss());
  }

  /** Loads the code of a dialog. If that takes long or fails, another dialog says so. */
  private async codeOf<View>(
    load: () => Promise<Type<View> | undefined>,
    typed: EarlyTyping,
  ): Promise<Type<View> | undefined> {
    const code = load();
    const isHere = code.then(
      () => true,
      () => false,
    );
    if (await Promise.race([isHere, new Promise((resolve) => setTimeout(resolve, PATIENCE))])) {
      return code;
    }
    const coming = await this.lazyCode
      .load(import('./vn-loading-dialog'))
      .catch((failure: RequestFailure) => this.showFailure(failure));
    if (!coming) {
      return undefined;
    }
    return this.show(coming.VnLoadingDialog<Type<View> | undefined>, {
      load: () => code.catch(load),
      typed,
      mayDismiss: (_: Dismissal, over: AbortSignal) => !typed.text() || this.mayDiscard(over),
    });
  }

  private show<Result>(
    view: Type<DialogView<Result>>,
    inputs: object = {},
    over?: AbortSignal,
  ): Promise<Result | undefined> {
    return new Promise((resolve) => {
      const close = (result?: Result) => {
        this.shown.update((dialogs) => dialogs.filter((other) => other !== close));
        dialog.destroy();
        resolve(result);
      };
      const dialog = createComponent(view, {
        environmentInjector: this.environmentInjector,
        bindings: [
          ...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
          outputBinding<Result>('closed', close),
        ],
      });
      over?.addEventListener('abort', () => {
        // The browser returns the focus only if the dialog is closed before it is removed.
        (dialog.location.nativeElement as Element).querySelector('dialog')?.close();
        close();
      });
      this.shown.update((dialogs) => [...dialogs, close]);
      document.body.append(dialog.location.nativeElement);
      this.application.attachView(dialog.hostView);
    });
  }
}

const unsaved = {
  title: 'MISC.UNSAVED_TITLE',
  message: 'MISC.UNSAVED',
  discard: 'PHRASE.LABEL_188',
} as const;
