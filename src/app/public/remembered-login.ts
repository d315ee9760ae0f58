/*
 * Splits the login data between two places: the name goes to local storage, the password to
 * `window.phoneShell`, whose calls are skipped where it is absent.
 */
import { Injectable } from '@angular/core';

import { REMEMBERED_NAME } from '../session/auth';

/** User name and password that the phone app remembers for its login form. */
@Injectable({ providedIn: 'root' })
export class RememberedLogin {
  username(): string {
    return localStorage.getItem(REMEMBERED_NAME) ?? '';
  }

  async password(): Promise<string> {
    // Without a shell, or without a stored value, callers get an empty string.
    return (await window.phoneShell?.credentials.read()) ?? '';
  }

  async keep(username: string, password: string): Promise<void> {
    localStorage.setItem(REMEMBERED_NAME, username);
    await window.phoneShell?.credentials.keep(password);
  }

  async forget(): Promise<void> {
    localStorage.removeItem(REMEMBERED_NAME);
    await window.phoneShell?.credentials.forget();
  }
}
