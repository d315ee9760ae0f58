import { bootstrapApplication } from '@angular/platform-browser';

import { appConfig } from './app/app-config';
import { AppRoot } from './app/app-root';
import { readSettings } from './app/startup/environment-globals';
import { focusClicked } from './app/startup/focus-clicked';
import { joinPhoneShell } from './app/startup/phone-shell';
import { probeStorage } from './app/startup/storage-probe';
import { ignoreStrayClicks } from './app/startup/stray-clicks';

const { IS_DEBUG_MODE, IS_PHONE_BUILD } = readSettings((text) => console.warn(text));

if (!IS_DEBUG_MODE) {
  // Hide what libraries log, which is of no use to the users of the client.
  console.log = () => undefined;
}
probeStorage();
ignoreStrayClicks();
focusClicked();

const client = bootstrapApplication(AppRoot, appConfig);
client.catch((failure: unknown) => {
  console.error(failure);
  document.documentElement.dataset['start'] = 'failed';
});
if (IS_PHONE_BUILD) {
  joinPhoneShell((shell) => {
    // Don't wait for a login: push notifications also reach phones on which no user is signed in.
    void Promise.all([import('./app/frame/push/firebase-srv'), client])
      .then(([{ FirebaseSrv }, { injector }]) => injector.get(FirebaseSrv).join(shell))
      .catch(() => undefined);
  });
}
