import { HttpInterceptorFn } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { NEVER } from 'rxjs';

import { Auth } from './auth';
import { readCachedUser } from './cached-user';

/**
 * Keeps the open page from the next user of this browser.
 *
 * Another window may have signed them in. Or the page was left for another site: browsers freeze such a page, and show
 * it again as it was when the user goes back to it, whoever is signed in by then.
 */
@Injectable({ providedIn: 'root' })
export class PageOwner {
  private readonly auth = inject(Auth);

  constructor() {
    // Browsers may draw a frozen page before it can find out who is signed in, so it is covered when it freezes.
    const cover = document.createElement('div');
    cover.className = 'vn-cover';
    cover.popover = 'manual';
    window.addEventListener('pagehide', ({ persisted }) => {
      if (persisted) {
        document.body.append(cover);
        cover.showPopover();
      }
    });
    const uncover = () => {
      if (cover.isConnected && !document.hidden) {
        if (this.auth.currentUser()?.id !== this.auth.user()?.id) {
          startOver();
        }
        cover.remove();
      }
    };
    // Which of these events comes first depends on the browser. `capture` calls this before all other listeners, some of
    // which would store unsent texts.
    window.addEventListener('visibilitychange', uncover, { capture: true });
    window.addEventListener('pageshow', uncover, { capture: true });
    window.addEventListener('storage', () => {
      if (this.isReplaced()) {
        startOver();
      }
    });
  }

  /** Whether a different user has signed in since this page was opened. */
  isReplaced(): boolean {
    const owner = this.auth.user();
    return owner !== undefined && (readCachedUser()?.id ?? owner.id) !== owner.id;
  }
}

/** Empties the page at once, and loads it for the user who is signed in now. */
function startOver(): void {
  // This also removes all event listeners. Some would store unsent texts when the page closes, and the next user would
  // find them.
  document.open();
  document.close();
  location.reload();
}

/** Holds back the requests of a page whose user has been replaced: they would be sent in the name of the new one. */
export const onlyForOwner: HttpInterceptorFn = (request, next) =>
  inject(PageOwner).isReplaced() ? NEVER : next(request);
