import { Injectable, inject } from '@angular/core';

import { Auth } from './auth';
import { PageOwner } from './page-owner';

/**
 * Keeps the open page from the next user of this browser.
 *
 * Another window may have signed them in. Or the page was left for another site: browsers freeze such a page, and show
 * it again as it was when the user goes back to it, whoever is signed in by then.
 */
@Injectable({ providedIn: 'root' })
export class PageCover {
  constructor() {
    const [auth, pageOwner] = [inject(Auth), inject(PageOwner)];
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
        if (auth.currentUser()?.id !== auth.user()?.id) {
          pageOwner.reload();
        }
        cover.remove();
      }
    };
    // Which of these events comes first depends on the browser. `capture` calls this before all other listeners, some of
    // which would store unsent texts.
    window.addEventListener('visibilitychange', uncover, { capture: true });
    window.addEventListener('pageshow', uncover, { capture: true });
    window.addEventListener('storage', () => {
      if (pageOwner.isReplaced()) {
        pageOwner.reload();
      }
    });
  }
}
