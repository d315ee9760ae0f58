/*
 * Shows the current screen through the router outlet, keeps the theme on the root element in step
 * with the tenant's brand, and clears away the start placeholder.
 */
import { ChangeDetectionStrategy, Component, DOCUMENT, effect, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';

import { LocalStorageSrv } from './session/local-storage-srv';
import { PageCover } from './session/page-cover';
import { TenantChoice } from './session/tenant-choice';

@Component({
  selector: 'vn-root',
  imports: [RouterOutlet],
  template: '<router-outlet (activate)="removeStillPicture()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppRoot {
  private readonly document = inject(DOCUMENT);

  constructor() {
    // Injected only so that the service is created; nothing here uses its value.
    inject(PageCover);
    const tenantChoice = inject(TenantChoice);
    const localStorageSrv = inject(LocalStorageSrv);
    effect(() => {
      this.document.documentElement.dataset['theme'] = localStorageSrv.getTheme(tenantChoice.brand());
    });
  }

  /** Removes the placeholder of `index.html` as soon as the first screen is there. */
  protected removeStillPicture(): void {
    // The outlet also activates later screens, when the placeholder is long gone.
    // `explainMissingPage` takes its presence as a sign that the first screen never appeared.
    this.document.getElementById('still')?.remove();
  }
}
