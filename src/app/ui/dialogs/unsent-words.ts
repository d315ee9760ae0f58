import { Injectable, inject } from '@angular/core';

import { TextKey, Translations } from '../../startup/translations';
import { capital } from '../text/capital-pipe';
import { truncated } from '../text/truncate-pipe';
import { DialogBoxService } from './dialog-box-service';

/** Something that a user has written but not sent, which signing out deletes. */
export interface Unsent {
  readonly kind: TextKey;
  /** The beginning of a text, or the name of an edited record. */
  readonly name?: string;
}

/** Prefix of the lock that a window with unsent texts holds while the user is elsewhere. Their kinds follow. */
const LOCK = 'unsent texts ';
const LONGEST_NAME = 40;

/** Knows everything that the user has written but not sent, and asks before signing out deletes it. */
@Injectable({ providedIn: 'root' })
export class UnsentWords {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);
  private readonly sources = new Set<() => readonly Unsent[]>();
  private release?: () => void;

  /** Whether the user has agreed to lose everything by signing out, so that no form has to ask again. */
  isGivenUp = false;

  constructor() {
    window.addEventListener('blur', () => this.tellOthers());
    window.addEventListener('focus', () => this.release?.());
    // A page with a lock would not come back as it was when the user returns to it by the browser's Back button.
    window.addEventListener('pagehide', () => this.release?.());
  }

  /** Registers unsent texts. Returns a function that removes them. */
  add(source: () => readonly Unsent[]): () => void {
    this.sources.add(source);
    return () => this.sources.delete(source);
  }

  /**
   * Asks whether everything may be deleted, and calls `go` if so. Returns `false` if the user wants to stay signed in.
   * Texts in other windows are included, except in a window that was never left.
   */
  async giveUp(go: () => Promise<boolean>): Promise<boolean> {
    const lost = [...this.here().map((unsent) => this.told(unsent)), ...(await this.elsewhere())];
    if (lost.length > 0 && !(await this.ask(lost))) {
      return false;
    }
    this.isGivenUp = true;
    try {
      return await go();
    } finally {
      this.isGivenUp = false;
    }
  }

  private here(): Unsent[] {
    return [...this.sources].flatMap((source) => source());
  }

  private told({ kind, name }: Unsent): string {
    const text = this.translations.get(kind);
    return capital(name ? `${text}: «${truncated(name.trim(), LONGEST_NAME)}»` : text);
  }

  private async ask(lost: readonly string[]): Promise<boolean> {
    const text = (key: TextKey) => this.translations.get(key);
    const answer = await this.dialogBoxService.showGenericDialog({
      title: text('MISC.UNSAVED_TITLE'),
      message: [text('MISC.LOST_BY_LOGOUT'), ...lost.map((line) => `• ${line}`)].join('\n'),
      okLabel: text('MISC.KEEP_EDITING'),
      cancelLabel: text('INSIDE_PAGE.HEADER.LOGOUT'),
    });
    return answer === '';
  }

  /** Holds a lock with the kinds of unsent texts in its name. The browser releases it if this window closes. */
  private tellOthers(): void {
    const kinds = new Set(this.here().map(({ kind }) => kind));
    if (kinds.size > 0 && !this.release && 'locks' in navigator) {
      const held = new Promise<void>((release) => (this.release = release)).then(
        () => (this.release = undefined),
      );
      void navigator.locks.request(`${LOCK}${[...kinds].join()}`, { mode: 'shared' }, () => held);
    }
  }

  private async elsewhere(): Promise<string[]> {
    this.release?.();
    const { held = [] } = (await navigator.locks?.query()) ?? {};
    const names = held.flatMap(({ name }) =>
      name?.startsWith(LOCK) ? name.slice(LOCK.length).split(',') : [],
    );
    const where = this.translations.get('MISC.IN_OTHER_WINDOW');
    return [...new Set(names)].map((kind) => `${this.told({ kind: kind as TextKey })} (${where})`);
  }
}
