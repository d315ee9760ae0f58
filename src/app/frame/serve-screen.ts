import { DestroyRef, EnvironmentInjector, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Message, Reply } from '../../contract/messages';
import type { VnImageDisplay } from '../content/viewer/vn-image-display';
import { MESSAGES } from '../core/apps';
import { Broadcaster } from '../core/broadcaster';
import { formatDay } from '../core/dates';
import { NotificationSrv } from '../core/notification-srv';
import { leavePurchases } from '../public/payment/purchases';
import { Auth } from '../session/auth';
import { SessionMonitorSrv } from '../session/session-monitor-srv';
import { SupportChat } from '../session/support-chat';
import { isYes } from '../session/usual-form';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { focusBeside } from '../ui/focus-beside';
import { printWhole } from '../ui/print-whole';
import { DeepLinks } from './deep-links';
import { editors } from './editors';
import { TenantWatch } from './tenant-watch';

/** Time in milliseconds for the user to look at the first screen, before dialogs open and further code is preloaded. */
const FIRST_LOOK = 2000;

/** The picture viewer, once loaded. Importing it again would take until the next frame, and delay the picture. */
let viewer: typeof VnImageDisplay | undefined;
const loadViewer = async () =>
  (viewer ??= (await import('../content/viewer/vn-image-display')).VnImageDisplay);
const loadEvent = () => import('../content/events/vn-event').then((m) => m.VnEvent);
const loadProfile = () => import('../people/profile/vn-profile-popup').then((m) => m.VnProfilePopup);

/**
 * Sets up what every page for signed-in users needs: the live channel, and the dialogs that any view can request by an
 * event.
 */
export function serveScreen(): void {
  const broadcaster = inject(Broadcaster);
  const dialogBoxService = inject(DialogBoxService);
  inject(TenantWatch);
  inject(DeepLinks);
  // Mark an unfinished purchase of a plan as left, so that the next login doesn't continue it. The page of the purchase
  // can't do this if a typed URL or a bookmark has reloaded the client.
  leavePurchases();
  printWhole();

  // A closed dialog returns the focus to the button that has opened it. If that has disappeared meanwhile, for example
  // with the card of a deleted item, the focus moves to an element beside it.
  const openers: ReturnType<typeof focusBeside>[] = [];
  effect(() => {
    const depth = dialogBoxService.depth();
    while (openers.length < depth) {
      openers.push(focusBeside());
    }
    openers.splice(depth).forEach((restoreFocus) => void restoreFocus());
  });
  broadcaster
    .on('TOGGLE_IMAGE_DISPLAY')
    .pipe(takeUntilDestroyed())
    .subscribe((request) => void dialogBoxService.open(loadViewer, { request }));
  broadcaster
    .on('EVENT_DIALOG')
    .pipe(takeUntilDestroyed())
    .subscribe((event) => void dialogBoxService.open(loadEvent, { event }));

  // Inputs of the popup with an author's profile. All requests share them: if the user chooses another author while the
  // popup is loading, it displays that author.
  const popupInputs = {} as { author: Message | Reply };
  broadcaster
    .on('TOGGLE_APP_PROFILE')
    .pipe(takeUntilDestroyed())
    .subscribe((author) => {
      popupInputs.author = author;
      void dialogBoxService.open(loadProfile, popupInputs);
    });

  // Format a date in advance. The first time takes the browser as long as rendering a whole page.
  const lang = inject(Translations).lang();
  setTimeout(() => formatDay(new Date(), lang));

  const user = inject(Auth).user();
  if (user) {
    void inject(NotificationSrv).init(user.user_channel);
    inject(SessionMonitorSrv).start();
    inject(SupportChat).boot(user);
  }
  const injector = inject(EnvironmentInjector);
  const { IS_PHONE_BUILD, PUSH_PROJECT } = inject(ENVIRONMENT_GLOBALS);
  const timer = setTimeout(() => {
    if (PUSH_PROJECT && !IS_PHONE_BUILD) {
      void import('./push/firebase-srv')
        .then((m) => injector.get(m.FirebaseSrv).initFirebase(PUSH_PROJECT))
        .catch(() => undefined);
    }
    // Preload the viewer and the composer, so that a picture or a new message opens at once.
    for (const load of [loadViewer, editors[MESSAGES]]) {
      void load().catch(() => undefined);
    }
    if (isYes(user?.show_consent_info?.value)) {
      void dialogBoxService.open(() => import('./vn-consent-dialog').then((m) => m.VnConsentDialog));
    }
  }, FIRST_LOOK);
  inject(DestroyRef).onDestroy(() => clearTimeout(timer));
}
