import { inject } from '@angular/core';

import { TextKey, Translations } from '../../startup/translations';
import { named } from '../text/truncate-pipe';
import { ToasterService } from '../toaster-service';
import type { Toast } from '../vn-toasts';

interface Unsent {
  readonly kind: TextKey;
  readonly text: string;
  readonly error: string;
  /** Tells where the text waits. */
  readonly where: string;
}

/** Toast that tells why a text wasn't sent, and where it waits, after the user has left its form. */
export class UnsentNotice {
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private toast?: Toast;

  show({ kind, text, error, where }: Unsent): void {
    this.close();
    const lines = [named(this.translations.get(kind), text), error, where];
    this.toast = this.toasterService.lasting(lines.join('\n'));
  }

  /** Call this as soon as the text doesn't wait any more, because it was sent or discarded. */
  close(): void {
    if (this.toast) {
      this.toasterService.dismiss(this.toast);
    }
  }
}
