import { DOCUMENT, Injectable, Injector, afterNextRender, effect, inject, signal } from '@angular/core';
import { RouterStateSnapshot, TitleStrategy } from '@angular/router';

import { BoxSyncService } from './core/box-sync-service';
import { LocalStorageSrv } from './session/local-storage-srv';
import { StateRouter } from './session/state-router';
import { TextKey, Translations } from './startup/translations';

/** Names the page, or the open box, in the browser's tab, and lets a screen reader begin at its heading. */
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
    // The router is still being made when it asks for this service.
    if (!this.injector.get(StateRouter).isSamePage()) {
      afterNextRender(() => this.moveFocus(), { injector: this.injector });
    }
  }

  /** The link that led here may be gone, and the focus with it. */
  private moveFocus(): void {
    const heading = this.document.querySelector('h1');
    if (heading && this.document.activeElement === this.document.body) {
      heading.tabIndex = -1;
      heading.focus({ preventScroll: true });
    }
  }
}
