import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef, afterRenderEffect, inject } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AppNamePipe } from '../core/app-name-pipe';
import { MY_OXELS, appWith } from '../core/apps';
import { nextFrame } from '../core/next-frame';
import { AddressPipe } from '../session/address-pipe';
import { VnLoading } from '../ui/vn-loading';
import { AppOpening } from './app-opening';

/** The page of the open app. Until the next one opens, the former stays. */
@Component({
  selector: 'vn-app-page',
  imports: [AddressPipe, AppNamePipe, NgComponentOutlet, RouterLink, VnLoading],
  template: `
    @if (isAwaited() || page.failure()) {
      @let isRefused = !!page.failure() && !page.failure()!.unanswered;
      <vn-loading [of]="page" [hasOtherWay]="isRefused">
        @if (isRefused) {
          <a
            class="vn-button"
            [routerLink]="'vontrelApp.appdetails' | address: { firstlevelappname: oxels.uri }"
          >
            {{ oxels | appName }}
          </a>
        }
      </vn-loading>
    }
    @if (shown(); as opened) {
      <div [class.vn-resting]="isAwaited()"><ng-container *ngComponentOutlet="opened.view" /></div>
    }
  `,
  styles: `
    // What stands above is known only when the page is there: nothing of an empty one may move for it.
    :host {
      display: contents;
    }

    div {
      position: relative;
      display: flex;
      flex: 1;
      flex-direction: column;
    }

    // In the middle of what is seen, however far the former page was scrolled.
    vn-loading {
      position: sticky;
      top: 50%;
      z-index: 1;
      align-content: center;
      height: 0;
      padding: 0 1.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAppPage {
  private readonly appOpening = inject(AppOpening);
  protected readonly page = this.appOpening.page;
  protected readonly shown = this.appOpening.shown;
  protected readonly isAwaited = this.appOpening.isAwaited;
  protected readonly oxels = appWith(MY_OXELS);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let former = this.shown();
    afterRenderEffect(() => {
      const opened = this.shown();
      if (former && !opened) {
        // The next one would begin as far down as it reaches, wherever the browser draws nothing in between.
        host.closest('main')!.scrollTo(0, 0);
      }
      if (former && former !== opened) {
        void this.holdFocus();
      }
      // After a failure too.
      former = opened ?? former;
    });
  }

  /** Whoever went on by a link of the former page has lost it, and goes on from the new one's title. */
  private async holdFocus(): Promise<void> {
    // To give it to what is not drawn yet would have the browser arrange the whole page twice.
    await nextFrame();
    if (document.activeElement === document.body) {
      document.querySelector<HTMLElement>('main h1')?.focus({ preventScroll: true });
    }
  }
}
