import { Injectable, Injector, afterNextRender, computed, effect, inject, signal } from '@angular/core';
import { RouterStateSnapshot, TitleStrategy } from '@angular/router';

import { AppNamePipe } from '../core/app-name-pipe';
import { Appdatasynch } from '../core/appdatasynch';
import { BoxSyncService } from '../core/box-sync-service';
import { LocalStorageSrv } from '../session/local-storage-srv';
import { StateRouter } from '../session/state-router';
import { TextKey, Translations } from '../startup/translations';
import { say, topDialog } from './say';

/** Shows the names of the open page in the browser's tab, and tells screen readers when another page has opened. */
@Injectable({ providedIn: 'root' })
export class PageTitle extends TitleStrategy {
  private readonly appNamePipe = new AppNamePipe();
  private readonly injector = inject(Injector);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly translations = inject(Translations);
  private readonly app = inject(Appdatasynch).value;
  private readonly box = inject(BoxSyncService).value;
  private readonly key = signal<TextKey | undefined>(undefined);
  private path?: string;
  /** What the user sees, the most specific first: the app and its box, or a page that belongs to no box. */
  private readonly names = computed(() => {
    const [key, open] = [this.key(), this.app()];
    const names = key
      ? [this.translations.get(key)]
      : [open && this.appNamePipe.transform(open.app), this.box()?.name];
    return names.filter((name) => !!name);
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
