import { Injectable, effect, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { nextFrame } from '../../core/next-frame';
import { otherWindows } from '../../session/other-windows';
import { lastWriter } from '../../session/page-owner';
import { TextKey, Translations } from '../../startup/translations';
import { named } from '../text/truncate-pipe';
import { DialogBoxService } from './dialog-box-service';
import { FormDrafts } from './form-drafts';
import { Leaving } from './leaving';
import { Unsaved, UnsavedInput } from './unsaved-input';

/** Prefix of the lock that a window with unsaved input holds while the user is elsewhere. */
const LOCK = 'unsent texts of';
/** Milliseconds that signing out waits for running requests, before it asks about them. */
const PATIENCE = 5000;

/**
 * Asks before signing out deletes unsaved input, in all windows. Each window needs this class from the start, since it
 * tells the others what it would lose.
 */
@Injectable({ providedIn: 'root' })
export class SignOutQuestion {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);
  private readonly unsavedInput = inject(UnsavedInput);
  /** Whether the user is in another window. */
  private readonly isAway = signal(!document.hasFocus());
  private told = '';
  private release?: () => void;

  constructor() {
    inject(Leaving).signOutQuestion = this;
    // The question also has to name the texts that an earlier page of this tab has stored.
    inject(FormDrafts);
    window.addEventListener('blur', () => this.isAway.set(true));
    window.addEventListener('focus', () => this.comeBack());
    // A page with a lock would not come back as it was when the user returns to it by the browser's Back button.
    window.addEventListener('pagehide', () => this.comeBack());
    const stored = toSignal(otherWindows());
    // Runs again whenever something was saved, has failed or is uploaded while the user is away.
    effect(() => {
      // Another tab may have sent its copy of a draft.
      stored();
      this.tellOthers(this.isAway() ? this.linesOf(this.unsavedInput.all()) : []);
    });
  }

  /**
   * Returns whether signing out may delete everything that is not saved, in all windows. Asks once for all of it. `over`
   * is aborted when the user has gone elsewhere meanwhile, which makes the question obsolete.
   */
  async mayGiveUp(over: AbortSignal): Promise<boolean> {
    await this.settle();
    // A page that was opened at the URL for signing out has only loaded the translations of the login page.
    await this.translations.useFor('all');
    // A view with a question of its own asks it only in its own window. Other windows tell about that view here.
    const here = this.unsavedInput.all().filter(({ hasOwnQuestion }) => !hasOwnQuestion);
    const lost = [...this.linesOf(here), ...(await this.elsewhere())];
    return !over.aborted && (lost.length === 0 || this.ask(lost, over));
  }

  /** Waits for running requests. */
  private async settle(): Promise<void> {
    const limit = new Promise<boolean>((resolve) => setTimeout(() => resolve(true), PATIENCE));
    const next = () => this.unsavedInput.savings().find(({ isLong }) => !isLong());
    for (let saving = next(); saving; saving = next()) {
      // In the next frame, the form of a saved record is closed.
      const end = Promise.allSettled([saving.end]).then(nextFrame);
      if (await Promise.race([limit, end])) {
        return;
      }
    }
  }

  private linesOf(lost: readonly Unsaved[]): string[] {
    // After a login, two forms may wait for the same request.
    return [...new Set(lost.map(({ kind, name }) => named(this.translations.get(kind), name)))];
  }

  private async ask(lost: readonly string[], over: AbortSignal): Promise<boolean> {
    const text = (key: TextKey) => this.translations.get(key);
    const question = {
      title: text('MISC.UNSAVED_TITLE'),
      message: [text('MISC.LOST_BY_LOGOUT'), ...lost.map((line) => `• ${line}`)].join('\n'),
      okLabel: text('TRAINING.STAY'),
      cancelLabel: text('INSIDE_PAGE.HEADER.LOGOUT'),
    };
    const answer = await this.dialogBoxService.showGenericDialog(question, over);
    return answer === '';
  }

  private comeBack(): void {
    this.isAway.set(false);
    this.tellOthers([]);
  }

  /** Holds a lock with these lines in its name. The browser releases it if this window closes. */
  private tellOthers(lines: readonly string[]): void {
    const told = lines.length > 0 ? lockName(JSON.stringify(lines)) : '';
    if (told === this.told) {
      return;
    }
    const { release } = this;
    this.told = told;
    this.release = undefined;
    if (told && 'locks' in navigator) {
      const held = new Promise<void>((resolve) => (this.release = resolve));
      // Browsers refuse a lock to a page that is being closed.
      navigator.locks.request(told, { mode: 'shared' }, () => held).catch(() => undefined);
    }
    release?.();
  }

  /** Returns the lines of all other windows, except windows in which somebody else was signed in last. */
  private async elsewhere(): Promise<string[]> {
    // Browsers reject this if the user doesn't allow them to store data.
    const { held = [] } = (await navigator.locks?.query().catch(() => undefined)) ?? {};
    const prefix = lockName('');
    // This window may hold a lock as well: some browsers never tell it that it has the focus.
    const own = held.findIndex(({ name }) => name === this.told);
    const others = held.filter((_, index) => index !== own);
    const lines = others.flatMap(({ name = '' }): string[] =>
      name.startsWith(prefix) ? JSON.parse(name.slice(prefix.length)) : [],
    );
    const where = this.translations.get('MISC.IN_OTHER_WINDOW');
    return [...new Set(lines)].map((line) => `${line} (${where})`);
  }
}

const lockName = (lines: string): string => `${LOCK} ${lastWriter()}: ${lines}`;
