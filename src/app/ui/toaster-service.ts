import {
  ApplicationRef,
  ComponentRef,
  EnvironmentInjector,
  Injectable,
  createComponent,
  inject,
  inputBinding,
  outputBinding,
  signal,
} from '@angular/core';

import { Auth } from '../session/auth';
import { SessionEvents } from '../session/session-events';
import { Translations } from '../startup/translations';
import { Toast, VnToasts } from './vn-toasts';

export type Deed =
  | 'MISC.DELETED'
  | 'MISC.EXCLUDED'
  | 'MISC.HANDED_IN'
  | 'MISC.IMPORTED'
  | 'MISC.INVITED'
  | 'MISC.MOVED'
  | 'MISC.SAVED'
  | 'MISC.TAKEN_BACK';

const LONGEST = 70;
const LONGEST_NEWS = 160;
/** Minimum length to which a name is shortened when the reason of a failure is long. */
const SHORTEST_NAME = 20;

/**
 * Toasts about the result of an action or a new message. They appear at the bottom of the window, but at the top in a
 * phone's dialogs and wizards, and disappear by themselves, except for `lasting` ones.
 */
@Injectable({ providedIn: 'root' })
export class ToasterService {
  private readonly application = inject(ApplicationRef);
  private readonly auth = inject(Auth);
  private readonly environmentInjector = inject(EnvironmentInjector);
  protected readonly translations = inject(Translations);
  private readonly shown = signal<readonly Toast[]>([]);

  readonly toasts = this.shown.asReadonly();
  protected readonly displayTime: number = 10_000;
  protected readonly viewType = VnToasts;

  private view?: ComponentRef<VnToasts>;

  constructor() {
    inject(SessionEvents)
      .on('ended')
      .subscribe(() => this.shown.set([]));
  }

  /** Shows a success such as "Saved: Verbale.pdf". */
  done(deed: Deed, name: string): void {
    this.success(`${this.translations.get(deed)}: ${name || this.translations.get('MISC.UNTITLED')}`);
  }

  /**
   * Shows a failure such as "Verbale.pdf: The file is too large". A long name is shortened, but the reason stays
   * complete.
   */
  failed(name: string, reason: string): void {
    const maxLength = Math.max(LONGEST - reason.length, SHORTEST_NAME);
    this.add({ text: `${shortened(name, maxLength)}: ${reason}`, kind: 'error' });
  }

  /**
   * Shows a new message of another user. It replaces the previous one, so that a lively conversation doesn't cover the
   * page.
   */
  news(title: string, text: string): void {
    this.shown.update((toasts) => toasts.filter((toast) => toast.title === undefined));
    this.add({ title: shortened(title, LONGEST), text: shortened(text, LONGEST_NEWS), kind: 'success' });
  }

  success(text: string): void {
    this.add({ text: shortened(text, LONGEST), kind: 'success' });
  }

  error(text: string): void {
    this.add({ text: shortened(text, LONGEST), kind: 'error' });
  }

  /** Shows a failure that the user reads nowhere else. It stays until the user closes it, or until `dismiss` is called. */
  lasting(text: string): Toast {
    const toast: Toast = { text, kind: 'error' };
    this.add(toast, true);
    return toast;
  }

  dismiss(toast: Toast): void {
    this.shown.update((toasts) => toasts.filter((other) => other !== toast));
  }

  protected add(toast: Toast, isLasting = false): void {
    if (this.auth.hasRunOut()) {
      // After an expired session, somebody else may see the login page. A toast would tell them what the user did.
      return;
    }
    this.view ??= this.createView();
    this.shown.update((toasts) => [...toasts, toast]);
    if (!isLasting) {
      setTimeout(() => this.dismiss(toast), this.displayTime);
    }
  }

  /** Creates the component that displays the toasts when the first one is added, since most users never see any. */
  private createView(): ComponentRef<VnToasts> {
    const view = createComponent(this.viewType, {
      environmentInjector: this.environmentInjector,
      bindings: [
        inputBinding('toasts', this.toasts),
        outputBinding<Toast>('dismissed', (toast) => this.dismiss(toast)),
      ],
    });
    document.body.append(view.location.nativeElement);
    this.application.attachView(view.hostView);
    return view;
  }
}

function shortened(text: string, length: number): string {
  return text.length > length ? `${text.slice(0, length)}...` : text;
}
