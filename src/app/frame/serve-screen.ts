import { DestroyRef, EnvironmentInjector, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Message, Reply } from '../../contract/messages';
import type { VnImageDisplay } from '../content/viewer/vn-image-display';
import { Broadcaster } from '../core/broadcaster';
import { formatDay } from '../core/dates';
import { NotificationSrv } from '../core/notification-srv';
import { leavePurchases } from '../public/payment/purchases';
import { Auth } from '../session/auth';
import { SessionMonitorSrv } from '../session/session-monitor-srv';
import { SupportChat } from '../session/support-chat';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { focusBeside } from '../ui/focus-beside';
import { DeepLinks } from './deep-links';
import { TenantWatch } from './tenant-watch';

/** Nobody is asked anything, and nothing loaded ahead, before the first screen has been taken in. */
const FIRST_LOOK = 2000;

/** To import it again, once it is there, would take until the next frame. */
let viewer: typeof VnImageDisplay | undefined;
const loadViewer = async () =>
  (viewer ??= (await import('../content/viewer/vn-image-display')).VnImageDisplay);
const loadEvent = () => import('../content/events/vn-event').then((m) => m.VnEvent);
const loadProfile = () => import('../people/profile/vn-profile-popup').then((m) => m.VnProfilePopup);

/**
 * For the frames of signed-in screens, as long as each stands: hears the live channel, and answers what any view may ask
 * for.
 */
export function serveScreen(): void {
  const broadcaster = inject(Broadcaster);
  const dialogBoxService = inject(DialogBoxService);
  inject(TenantWatch);
  inject(DeepLinks);
  // Who comes from the plans by an address or a bookmark has left them without a word to that page.
  leavePurchases();

  const show = async (open: () => Promise<unknown>) => {
    // What was looked at may be deleted there.
    const goOn = focusBeside();
    await open();
    await goOn();
  };
  broadcaster
    .on('TOGGLE_IMAGE_DISPLAY')
    .pipe(takeUntilDestroyed())
    .subscribe((request) => void show(() => dialogBoxService.open(loadViewer, { request })));
  broadcaster
    .on('EVENT_DIALOG')
    .pipe(takeUntilDestroyed())
    .subscribe((event) => void show(() => dialogBoxService.open(loadEvent, { event })));

  // One record for all requests: who chooses another author while the popup's code is on its way sees that one.
  const chosen = {} as { author: Message | Reply };
  broadcaster
    .on('TOGGLE_APP_PROFILE')
    .pipe(takeUntilDestroyed())
    .subscribe((author) => {
      chosen.author = author;
      void dialogBoxService.open(loadProfile, chosen);
    });

  // When first asked how a day is written, the browser takes as long as for a whole page.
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
    // A tap on a picture is answered at once.
    void loadViewer().catch(() => undefined);
    if (Number(user?.show_consent_info?.value) === 1) {
      void dialogBoxService.open(() => import('./vn-consent-dialog').then((m) => m.VnConsentDialog));
    }
  }, FIRST_LOOK);
  inject(DestroyRef).onDestroy(() => clearTimeout(timer));
}
