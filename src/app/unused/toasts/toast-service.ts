import { Injectable } from '@angular/core';
import { mdiAlertOutline, mdiCheck, mdiCloseCircleOutline } from '@mdi/js';

import type { TextKey } from '../../startup/translations';
import { ToasterService } from '../../ui/toaster-service';
import type { Toast } from '../../ui/vn-toasts';
import { VnTopToasts } from './vn-top-toasts';

/** Icon and accessible name of each type of toast. */
const types = {
  success: [mdiCheck, 'MISC.SUCCESS'],
  warning: [mdiAlertOutline, 'PHRASE.ATTENTION'],
  error: [mdiCloseCircleOutline, 'NOUNS.ERROR'],
} as const satisfies Record<string, [icon: string, word: TextKey]>;

interface ToastData {
  type: keyof typeof types;
  text: string;
}

/** Lets the caller remove a toast before its time. */
interface ToastRef {
  close(): void;
  isVisible(): boolean;
}

/** Toasts at the top of the page, for messages that the user should notice at once. They disappear after 5 seconds. */
@Injectable({ providedIn: 'root' })
export class ToastService extends ToasterService {
  protected override readonly displayTime = 5_000;
  protected override readonly viewType = VnTopToasts;

  show({ type, text }: ToastData): ToastRef {
    const [path, word] = types[type];
    const kind = type === 'error' ? type : 'success';
    const toast: Toast = { text, kind, icon: { path, word: this.translations.get(word) } };
    this.add(toast);
    return {
      close: () => this.dismiss(toast),
      isVisible: () => this.toasts().includes(toast),
    };
  }
}
