import { bootstrapApplication } from '@angular/platform-browser';

import { appConfig } from './app/app-config';
import { AppRoot } from './app/app-root';
import { readSettings } from './app/startup/environment-globals';
import { joinPhoneShell } from './app/startup/phone-shell';
import { probeStorage } from './app/startup/storage-probe';

const { IS_DEBUG_MODE, IS_PHONE_BUILD } = readSettings();

if (!IS_DEBUG_MODE) {
  // What libraries write there is of no use to the people who use the client.
  console.log = () => undefined;
}
probeStorage();

const client = bootstrapApplication(AppRoot, appConfig);
client.catch((failure: unknown) => {
  console.error(failure);
  document.documentElement.dataset['start'] = 'failed';
});
if (IS_PHONE_BUILD) {
  joinPhoneShell((shell) => {
    // Pushes come to whoever has not signed in yet, too.
    void Promise.all([import('./app/frame/push/firebase-srv'), client])
      .then(([{ FirebaseSrv }, { injector }]) => injector.get(FirebaseSrv).join(shell))
      .catch(() => undefined);
  });
}
