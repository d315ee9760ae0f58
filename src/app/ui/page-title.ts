import {
  Injectable,
  Injector,
  Signal,
  afterNextRender,
  computed,
  effect,
  inject,
  signal,
} from '@angular/core';
import { RouterStateSnapshot, TitleStrategy } from '@angular/router';

import { LocalStorageSrv } from '../session/local-storage-srv';
import { StateRouter } from '../session/state-router';
import { TextKey, Translations } from '../startup/translations';
import { say, topDialog } from './say';

/** Shows the names of the open page in the browser's tab, and tells screen readers when another page has opened. */
@Injectable({ providedIn: 'root' })
export class PageTitle extends TitleStrategy {
  private readonly injector = inject(Injector);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly translations = inject(Translations);
  private readonly key = signal<TextKey | undefined>(undefined);
  private path?: string;
  /** Names of the open app and its box. `vn-app-title` sets them, so that the login page needn't load what they need. */
  readonly place = signal<Signal<readonly string[]> | undefined>(undefined);
  /** What the user sees, the most specific first: the app and its box, or a page that belongs to no box. */
  private readonly names = computed(() => {
    const key = this.key();
    return key ? [this.translations.get(key)] : (this.place()?.() ?? []);
  });

  constructor() {
    super();
    effect(() => {
      const brand = this.localStorageSrv.cluster()?.title ?? 'Vontrel';
      document.title = [...this.names(), brand].join(' · ');
    });
  }

  override updateTitle(page: RouterStateSnapshot): void {
    this.key.set(this.buildTitle(page) as TextKey | undefined);
    const [path] = page.url.split('?');
    // Apps load after the navigation, and call `arrive` when they are displayed. The steps of a form differ only in the
    // query, and have headings of their own.
    if (this.key() && path !== this.path) {
      afterNextRender(() => this.arrive(), { injector: this.injector });
    }
    this.path = path;
  }

  /**
   * Call this when another page is displayed, or has failed to open. The clicked link may have disappeared with the
   * previous one, and the focus with it, or a substitute has it that Tab can't reach: then the heading takes it, and a
   * screen reader continues there. Otherwise it is told the page's names, unless the browser has just loaded the page:
   * then it reads the title by itself.
   */
  arrive(): void {
    // Inject `StateRouter` only here: it needs the router, which creates this service.
    const stateRouter = this.injector.get(StateRouter);
    if (document.activeElement!.matches('body, main, main [tabindex="-1"]:not(h1)')) {
      // A box that can't be opened has no heading.
      const start = document.querySelector<HTMLElement>('h1') ?? document.querySelector('main');
      if (start) {
        start.tabIndex = -1;
        start.focus({ preventScroll: true });
      }
    } else if (!topDialog() && !stateRouter.isFirstPage()) {
      say(this.names().join(', '));
    }
  }
}
