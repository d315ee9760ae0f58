import { Injectable, Signal, computed, inject } from '@angular/core';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { SessionScope, sessionSignal } from './session-scope';

type Command = [name: string, details?: object | string];

declare global {
  interface Window {
    /** The chat widget's entry; until its script has come, a queue that it takes over. */
    Intercom?: { (...command: Command): void; q?: Command[]; c?: (command: Command) => void };
  }
}

const TOUR = 'intercom_oxel_tour_code';

/** The support chat, for users whom the service has given a chat identity. */
@Injectable({ providedIn: 'root' })
export class SupportChat {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);

  private readonly booted = sessionSignal(false);

  /** Whether the signed-in user can be helped there. */
  readonly isThere = this.booted.asReadonly();
  /** What it can show of the client. */
  readonly appTour = this.tour('APP_TOUR');
  /** What it can show of the way up from a box. */
  readonly goUpTour = this.tour('GO_UP_TOUR');

  constructor() {
    inject(SessionScope).join(() => window.Intercom?.('shutdown'));
  }

  /** Once in each session, however many screens ask for it. */
  boot(user: SessionUser): void {
    if (this.booted() || !user.intercom_id || !this.settings.INTERCOM_CODE) {
      return;
    }
    const widget = window.Intercom ?? this.load();
    widget('shutdown');
    widget('boot', {
      app_id: this.settings.INTERCOM_CODE,
      name: `${user.name} ${user.surname}`,
      email: user.email,
      user_id: user.uid,
      user_hash: user.intercom_id,
      custom_launcher_selector: '#intercom_custom_link',
      lang: this.translations.lang(),
      hide_default_launcher: true,
      from: 'vontrel',
    });
    this.booted.set(true);

    const tourKey = `vn_oxel_tour_${user.language?.value}`;
    const tour = user.intercom_metadata?.find(({ key }) => key === tourKey)?.value;
    if (tour) {
      localStorage.setItem(TOUR, tour);
    }
  }

  start(tour: string): void {
    window.Intercom?.('startTour', tour);
  }

  /** It would lie above what is opened next. */
  hide(): void {
    window.Intercom?.('hide');
  }

  private tour(setting: 'APP_TOUR' | 'GO_UP_TOUR'): Signal<string | undefined> {
    return computed(() => (this.booted() ? this.settings[setting][this.translations.lang()] : undefined));
  }

  private load(): NonNullable<Window['Intercom']> {
    const waiting: Command[] = [];
    const widget = Object.assign((...command: Command) => void waiting.push(command), {
      q: waiting,
      c: (command: Command) => void waiting.push(command),
    });
    window.Intercom = widget;

    const script = document.createElement('script');
    script.async = true;
    script.src = this.settings.SUPPORT_CHAT_SCRIPT + this.settings.INTERCOM_CODE;
    document.head.append(script);
    return widget;
  }
}
