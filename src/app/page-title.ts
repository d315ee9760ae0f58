import { DOCUMENT, Injectable, Injector, afterNextRender, effect, inject, signal } from '@angular/core';
import { RouterStateSnapshot, TitleStrategy } from '@angular/router';

import { BoxSyncService } from './core/box-sync-service';
import { LocalStorageSrv } from './session/local-storage-srv';
import { StateRouter } from './session/state-router';
import { TextKey, Translations } from './startup/translations';

/**
 * Shows the name of the page or the open box in the browser's tab, and moves the focus to the heading of a new page.
 */
@Injectable({ providedIn: 'root' })
export class PageTitle extends TitleStrategy {
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly translations = inject(Translations);
  private readonly box = inject(BoxSyncService).value;
  private readonly key = signal<TextKey | undefined>(undefined);

  constructor() {
    super();
    effect(() => {
      const key = this.key();
      const page = key ? this.translations.get(key) : this.box()?.name;
      const brand = this.localStorageSrv.cluster()?.title ?? 'Vontrel';
      this.document.title = page ? `${page} · ${brand}` : brand;
    });
  }

  override updateTitle(page: RouterStateSnapshot): void {
    this.key.set(this.buildTitle(page) as TextKey | undefined);
    // Inject `StateRouter` only here: it needs the router, which creates this service.
    if (!this.injector.get(StateRouter).isSamePage()) {
      afterNextRender(() => this.moveFocus(), { injector: this.injector });
    }
  }

  /**
   * The clicked link may have disappeared with the previous page, and the focus with it. Focusing the heading lets a
   * screen reader continue there.
   */
  private moveFocus(): void {
    const heading = this.document.querySelector('h1');
    if (heading && this.document.activeElement === this.document.body) {
      heading.tabIndex = -1;
      heading.focus({ preventScroll: true });
    }
  }
}
