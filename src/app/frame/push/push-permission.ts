import { Injectable, signal } from '@angular/core';

import { PUSHES_OFFERED } from '../../session/pushes';

/**
 * Time in milliseconds in which no user can read and answer a question. A faster answer means that the browser has
 * blocked the question.
 */
const QUICKEST_ANSWER = 300;

/**
 * Permission to show notifications. The browser asks for it once. Some browsers do so only after a click: then
 * `vn-push-offer` offers a button in a menu until the user has answered.
 */
@Injectable({ providedIn: 'root' })
export class PushPermission {
  private readonly offered = signal(false);
  private answer?: (isAccepted: boolean) => void;

  /** Whether the user can turn on notifications by a button. */
  readonly isOffered = this.offered.asReadonly();

  /** Resolves when the user has answered. */
  async isGiven(): Promise<boolean> {
    if (!('serviceWorker' in navigator && 'PushManager' in window && 'Notification' in window)) {
      return false;
    }
    if (Notification.permission === 'default' && !localStorage.getItem(PUSHES_OFFERED)) {
      await this.ask();
    }
    const { state } = await navigator.permissions.query({ name: 'notifications' });
    return state === 'granted';
  }

  /** Call this right in the handler of a click, or the browser doesn't ask. */
  settle(isAccepted: boolean): void {
    this.offered.set(false);
    this.answer?.(isAccepted);
  }

  private async ask(): Promise<void> {
    const askedAt = performance.now();
    await Notification.requestPermission();
    if (Notification.permission !== 'default') {
      return;
    }
    if (performance.now() - askedAt < QUICKEST_ANSWER) {
      await this.offer();
    }
    localStorage.setItem(PUSHES_OFFERED, 'true');
  }

  private offer(): Promise<unknown> {
    this.offered.set(true);
    return new Promise((resolve) => {
      this.answer = (isAccepted) => resolve(isAccepted && Notification.requestPermission());
    });
  }
}
