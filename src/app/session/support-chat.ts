import { Injectable, Signal, computed, inject, signal } from '@angular/core';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { SessionEvents } from './session-events';

type Command = [name: string, details?: object | string];

declare global {
  interface Window {
    /** Entry point of the chat widget. Until its script has loaded, a function that queues commands for it. */
    Intercom?: { (...command: Command): void; q?: Command[]; c?: (command: Command) => void };
  }
}

const TOUR = 'intercom_oxel_tour_code';

/** The support chat, for users whom the service has given a chat identity. */
@Injectable({ providedIn: 'root' })
export class SupportChat {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);

  private readonly booted = signal(false);

  /** Whether the chat is available to the signed-in user. */
  readonly isThere = this.booted.asReadonly();
  /** Id of the chat's guided tour of the client. Undefined if there is none in the user's language. */
  readonly appTour = this.tour('APP_TOUR');
  /** Id of the chat's guided tour about moving up from a box. Undefined if there is none in the user's language. */
  readonly goUpTour = this.tour('GO_UP_TOUR');

  constructor() {
    inject(SessionEvents)
      .on('ended')
      .subscribe(() => {
        window.Intercom?.('shutdown');
        this.booted.set(false);
      });
  }

  /** Starts the chat. Does nothing if it is already running in this session. */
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

  /** Closes the chat panel, which would cover a view that is about to open. */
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
