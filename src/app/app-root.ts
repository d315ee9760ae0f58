import { ChangeDetectionStrategy, Component, DOCUMENT, effect, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';

import { LocalStorageSrv } from './session/local-storage-srv';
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
    const tenantChoice = inject(TenantChoice);
    const localStorageSrv = inject(LocalStorageSrv);
    effect(() => {
      this.document.documentElement.dataset['theme'] = localStorageSrv.getTheme(tenantChoice.brand());
    });
  }

  /** The page came with a picture of its first screen; now the screen itself is there. */
  protected removeStillPicture(): void {
    this.document.getElementById('still')?.remove();
  }
}
