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

import { TextKey, Translations } from '../../startup/translations';
import type { DialogInputs } from './dialog-inputs';
import { GenericDialogData, GenericDialogResult, VnGenericDialog } from './vn-generic-dialog';

/** A view that can stand as a dialog: `closed` ends it, with what came of it. */
interface DialogView<Result> {
  closed: OutputEmitterRef<Result>;
}

/** What is said of something that would be lost. `keep` is what the user does otherwise, if not go on writing. */
export type Discarding = Readonly<Record<'title' | 'message' | 'discard', TextKey> & { keep?: TextKey }>;

type ResultOf<View> = View extends DialogView<infer Result> ? Result : never;

/** Opens dialogs, whichever they are, and the few notices and questions that every screen has. */
@Injectable({ providedIn: 'root' })
export class DialogBoxService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly translations = inject(Translations);
  private readonly shown = signal<readonly (() => void)[]>([]);
  private isLoading = false;
  /** The latest notice or question, until it is closed. */
  private notice: Promise<unknown> = Promise.resolve();
  private pageChanges = 0;

  /** How many lie above each other. */
  readonly depth = computed(() => this.shown().length);
  readonly isOpen = computed(() => this.depth() > 0);

  /**
   * Opens a dialog of the caller's own area, its code loaded on first use:
   * open(() => import('./vn-box-editor').then((m) => m.VnBoxEditor), { box })
   * Resolves with what it was closed with, or with nothing when it was dismissed. While the code is on its way, a
   * second tap opens nothing twice, and whoever goes to another page does without.
   */
  async open<View extends DialogView<unknown>>(
    load: () => Promise<Type<View>>,
    ...[inputs]: object extends DialogInputs<View> ? [DialogInputs<View>?] : [DialogInputs<View>]
  ): Promise<ResultOf<View> | undefined> {
    if (this.isLoading) {
      return undefined;
    }
    this.isLoading = true;
    const { pageChanges } = this;
    const view = await load().catch(() => undefined);
    // What has been told meanwhile would lie beneath this dialog, out of reach.
    await this.notice;
    // Until the dialog is drawn, a tap still reaches what lies below it.
    afterNextRender(() => (this.isLoading = false), { injector: this.environmentInjector });
    if (pageChanges !== this.pageChanges) {
      return undefined;
    }
    if (!view) {
      await this.showError(this.translations.get('NOTIFICATIONS.ON_ERROR'));
      return undefined;
    }
    return this.show(view as Type<unknown> as Type<DialogView<ResultOf<View>>>, inputs);
  }

  /** A notice or a question. It goes with whatever it is about, when `over` ends. */
  showGenericDialog(data: GenericDialogData, over?: AbortSignal): Promise<GenericDialogResult> {
    const answer = this.show(VnGenericDialog, { data }, over);
    this.notice = answer;
    return answer;
  }

  /** What was done well. False when the user goes to another page without having read it, or has gone before. */
  async showNotice(data: { title: string; message: string }, left: AbortSignal): Promise<boolean> {
    const { pageChanges } = this;
    if (!left.aborted) {
      await this.showGenericDialog({ ...data, hideCancel: true }, left);
    }
    return !left.aborted && pageChanges === this.pageChanges;
  }

  /** Tells what went wrong, in the service's words or in ours. */
  async showError(message: string): Promise<void> {
    await this.showGenericDialog({ title: this.translations.get('NOUNS.ERROR'), message, hideCancel: true });
  }

  /** For a dialog that is about to be dismissed with what was not saved. Whatever is no clear yes keeps it. */
  async mayDiscard(over: AbortSignal, words: Discarding = unsaved): Promise<boolean> {
    const data = {
      title: this.translations.get(words.title),
      message: this.translations.get(words.message),
      okLabel: this.translations.get(words.keep ?? 'MISC.KEEP_EDITING'),
      cancelLabel: this.translations.get(words.discard),
    };
    const answer = await this.showGenericDialog(data, over);
    return answer === '';
  }

  /** Another page takes the place of this one. */
  hideDialogBox(): void {
    this.pageChanges += 1;
    this.shown().forEach((dismiss) => dismiss());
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
      over?.addEventListener('abort', () => close());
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
