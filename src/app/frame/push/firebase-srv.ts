import { HttpParams } from '@angular/common/http';
import { Injectable, computed, effect, inject, untracked } from '@angular/core';

import { Auth } from '../../session/auth';
import { DEVICE_ID, WORKER_SCOPE, endPushes } from '../../session/pushes';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { SessionEvents } from '../../session/session-events';
import { ENVIRONMENT_GLOBALS, PushProject } from '../../startup/environment-globals';
import type { PhoneShell } from '../../startup/phone-shell';
import { ToasterService } from '../../ui/toaster-service';
import { PushPermission } from './push-permission';

/** Message that `public/push-worker.js` sends to a visible window. */
interface BrowserPush {
  title: string;
  message: string;
}

/**
 * Push notifications in the browser and on the phone: registers the device with the service, and displays messages that
 * arrive while the client is visible.
 */
@Injectable({ providedIn: 'root' })
export class FirebaseSrv {
  private readonly auth = inject(Auth);
  private readonly httpHandler = inject(HttpHandler);
  private readonly pushPermission = inject(PushPermission);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly toasterService = inject(ToasterService);

  /** Whether this page has registered the browser for push notifications in the current session. */
  private isRegistered = false;
  /** Id that this page has sent or is sending to the service, since a phone may report it twice at once. */
  private sent = '';

  constructor() {
    inject(SessionEvents)
      .on('ended')
      .subscribe(() => {
        this.isRegistered = false;
        this.sent = '';
      });
    if (this.settings.IS_PHONE_BUILD) {
      this.followUser();
    } else {
      this.hearWorker();
    }
  }

  /**
   * Registers the browser for push notifications, if the user allows them. If that fails, the user simply gets none.
   */
  async initFirebase(project: PushProject): Promise<void> {
    if (!(await this.pushPermission.isGiven()) || !this.auth.user() || this.isRegistered) {
      return;
    }
    this.isRegistered = true;
    // Register in one window at a time, so that the next one finds the browser already registered.
    await navigator.locks.request('push', () => this.registerBrowser(project));
  }

  /**
   * Listens for push notifications on a phone. Called at startup, since the phone may report its registration before
   * anybody has signed in.
   */
  join(shell: PhoneShell): void {
    document.addEventListener('resume', () => raise('CUSTOM_PUSH_NOTIFICATION_RESUME'));
    shell.push.listen(
      {
        senderId: this.settings.PUSH_PROJECT?.messagingSenderId ?? '',
        icon: 'notification_icon',
        iconColour: '#0072C6',
      },
      {
        registered: (id) => void this.register(id),
        received: ({ message = '', additionalData: { titleMobile = '' } = {} }) => {
          if (titleMobile || message) {
            this.toasterService.news(titleMobile, message);
          }
          raise('CUSTOM_PUSH_NOTIFICATION');
        },
      },
    );
  }

  private followUser(): void {
    const userId = computed(() => this.auth.user()?.id);
    let wasVisitor = false;
    effect(() => {
      const isVisitor = userId() === undefined;
      untracked(() => {
        if (wasVisitor && !isVisitor) {
          // Close the toasts, since they may be for the previous user.
          this.toasterService.toasts().forEach((toast) => this.toasterService.dismiss(toast));
        }
        wasVisitor = isVisitor;
        const id = localStorage.getItem(DEVICE_ID);
        if (id) {
          // Send the registration now, since the phone may have reported it before the login was complete.
          void this.register(id);
        }
      });
    });
  }

  private hearWorker(): void {
    navigator.serviceWorker?.addEventListener('message', ({ data }: MessageEvent<BrowserPush>) => {
      if (this.auth.user()) {
        this.toasterService.news(data.title, data.message);
      }
    });
  }

  private async registerBrowser(project: PushProject): Promise<void> {
    try {
      if (!localStorage.getItem(DEVICE_ID)) {
        // Remove the service worker of an earlier session, if any: it may still receive messages for another user.
        await endPushes();
      }
      const worker = await startWorker();
      const { PUSH_PROVIDER } = this.settings;
      const provider = await (PUSH_PROVIDER
        ? import(/* @vite-ignore */ PUSH_PROVIDER)
        : import('./firebase-token'));
      const token = await provider.getToken(project, worker);
      if (!this.auth.user()) {
        throw new Error('The session has ended meanwhile');
      }
      await this.register(token, { device_type: 'BROWSER' });
    } catch {
      this.isRegistered = false;
      if (!localStorage.getItem(DEVICE_ID)) {
        // The registration has failed, or the session has ended meanwhile: remove the worker again.
        await endPushes();
      }
    }
  }

  /**
   * Sends the registration to the service, once per start of the client, since the service may have forgotten it. If
   * that fails, the next start tries again.
   */
  private async register(registration_id: string, device: { device_type?: 'BROWSER' } = {}): Promise<void> {
    localStorage.setItem(DEVICE_ID, registration_id);
    const user = this.auth.user();
    if (!user || this.sent === registration_id) {
      return;
    }
    this.sent = registration_id;
    const form = new HttpParams({ fromObject: { user_id: user.id, registration_id, ...device } });
    try {
      await this.httpHandler.post(path`firebase?Authentication=${this.auth.getAuthToken() ?? ''}`, form);
    } catch {
      // The failure is not displayed, since the user can't do anything about it.
      this.sent = '';
    }
  }
}

/** Dispatches the event `name`. Its `user_id` is the author of a new message, who is unknown here. */
function raise(name: string): void {
  document.dispatchEvent(new CustomEvent(name, { detail: { user_id: null } }));
}

/** Registers the service worker, and resolves once it is active. */
async function startWorker(): Promise<ServiceWorkerRegistration> {
  const worker = await navigator.serviceWorker.register('push-worker.js', { scope: WORKER_SCOPE });
  const coming = worker.installing ?? worker.waiting;
  if (!worker.active && coming) {
    await new Promise<void>((resolve) =>
      coming.addEventListener('statechange', () => {
        if (coming.state === 'activated' || coming.state === 'redundant') {
          resolve();
        }
      }),
    );
  }
  return worker;
}
