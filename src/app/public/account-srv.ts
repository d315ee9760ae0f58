import { Injectable, inject } from '@angular/core';

import type { Language } from '../../contract/basics';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

type Consent = Record<string, 1>;

export interface InvitedSignUp {
  cluster: string;
  key1: string;
  key2: string;
  language: Language;
  name: string;
  surname: string;
  password: string;
  consent: Consent;
}

export interface FreeSignUp {
  firstname: string;
  lastname: string;
  email: string;
  newPW: string;
  newPWR: string;
  lang: Language;
  language: Language;
  cluster: string;
  consent: Consent;
}

export interface VerifiedAddress {
  email?: string;
  /** Whether the email address was already verified before this link was opened. */
  ALREADY_VERIFIED?: boolean;
}

export interface ContactForm {
  fname: string;
  lname: string;
  email: string;
  phone: string;
  subject: string;
  comment: string;
  newsletterCheck: boolean;
  consentCheck: boolean;
  cluster_id: 1;
}

/** Requests that need no login. Each rejects with a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class AccountSrv {
  private readonly httpHandler = inject(HttpHandler);

  getInvitation(key1: string, key2: string): Promise<{ to_mail: string }> {
    // The service expects both keys in one path segment, separated by the text "[KEY_TWO]".
    return this.httpHandler.get(path`get-invitation/${key1}[KEY_TWO]${key2}`);
  }

  signup(form: InvitedSignUp): Promise<unknown> {
    return this.httpHandler.post('signup-request', form);
  }

  /** Creates an account without an invitation. */
  signupFree(form: FreeSignUp): Promise<unknown> {
    return this.httpHandler.post('signup', form);
  }

  /**
   * Confirms an email address. A link that was already used is no failure: an email program may have opened it before
   * the user.
   */
  async verifyMailAddress(keyOne: string, keyTwo: string): Promise<VerifiedAddress> {
    const address = path`verify-email/${keyOne}/${keyTwo}`;
    return this.httpHandler.post<VerifiedAddress>(address, { keyOne, keyTwo }).catch((refusal) => {
      if (refusal.ALREADY_VERIFIED) {
        return refusal;
      }
      throw refusal;
    });
  }

  resetPassword(username: string, cluster: string): Promise<unknown> {
    return this.httpHandler.post('reset-password', { username, cluster });
  }

  updatePassword(password: string, token: string): Promise<unknown> {
    return this.httpHandler.post('update-password', { password, token });
  }

  invitationRequest(email: string): Promise<{ message: string }> {
    return this.httpHandler.post('invitation-request', { email });
  }

  contact(form: ContactForm): Promise<{ success: string }> {
    return this.httpHandler.post('vn-contactus', form);
  }
}
