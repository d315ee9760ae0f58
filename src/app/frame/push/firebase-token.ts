import { initializeApp } from 'firebase/app';
import { getMessaging, getToken as ask, isSupported } from 'firebase/messaging';

import type { PushProject } from '../../startup/environment-globals';

/** Requests the browser's registration from the push provider, with the provider's own library. */
export async function getToken(project: PushProject, worker: ServiceWorkerRegistration): Promise<string> {
  if (!(await isSupported())) {
    throw new Error('This browser takes no pushes');
  }
  return ask(getMessaging(initializeApp(project)), {
    vapidKey: project.vapidKey,
    serviceWorkerRegistration: worker,
  });
}
