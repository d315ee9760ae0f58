import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { mdiArrowLeft } from '@mdi/js';
import { filter } from 'rxjs';

import { BoxSyncService } from '../core/box-sync-service';
import { Streamdatasynch } from '../core/streamdatasynch';
import { StateRouter } from '../session/state-router';
import { TranslatePipe } from '../startup/translate-pipe';
import { keepPlace } from '../ui/keep-place';
import { CapitalPipe } from '../ui/text/capital-pipe';
import { VnIcon } from '../ui/vn-icon';
import { VnAppHeader } from './header/vn-app-header';
import { serveScreen } from './serve-screen';

/** Frame of signed-in pages that belong to no box, with the top bar and a Back button. */
@Component({
  selector: 'vn-page-frame',
  imports: [CapitalPipe, RouterOutlet, TranslatePipe, VnAppHeader, VnIcon],
  template: `
    <vn-app-header />
    <main #main>
      <button type="button" class="vn-button quiet" (click)="goBack()">
        <vn-icon [path]="arrow" />
        {{ 'NOUNS.BACK' | translate | capital }}
      </button>
      <router-outlet />
    </main>
  `,
  styleUrl: './vn-page-frame.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPageFrame {
  private readonly location = inject(Location);
  private readonly stateRouter = inject(StateRouter);

  private readonly main = viewChild.required<ElementRef<HTMLElement>>('main');
  protected readonly arrow = mdiArrowLeft;

  constructor() {
    if (!inject(BoxSyncService).value()) {
      // If the client starts on this page, no box is open yet: open the top level above all Oxels.
      inject(Streamdatasynch).setMainDatatoOxel();
    }
    serveScreen();
    this.stateRouter.reached
      .pipe(
        filter(() => !this.stateRouter.isSamePage()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.main().nativeElement.scrollTo(0, 0));
    keepPlace(() => this.main().nativeElement);
  }

  protected goBack(): void {
    const { navigationId = 1 } = (this.location.getState() ?? {}) as { navigationId?: number };
    if (navigationId > 1) {
      this.location.back();
    } else {
      // Going back would leave the client, since the user came from outside.
      void this.stateRouter.go('vontrelApp', {});
    }
  }
}
