import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, afterRenderEffect, inject, linkedSignal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AppNamePipe } from '../core/app-name-pipe';
import { MY_OXELS, apps } from '../core/apps';
import { nextFrame } from '../core/next-frame';
import { AddressPipe } from '../session/address-pipe';
import { VnLoading } from '../ui/vn-loading';
import { AppOpening, AppPage } from './app-opening';

/** The page of the open app, built anew for every address. Until the next one opens, the former stays. */
@Component({
  selector: 'vn-app-page',
  imports: [AddressPipe, AppNamePipe, NgComponentOutlet, RouterLink, VnLoading],
  template: `
    @if (page.underWay() || page.failure()) {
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
    @for (opened of pages(); track opened) {
      <div [class.vn-resting]="page.underWay()"><ng-container *ngComponentOutlet="opened.view" /></div>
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
  protected readonly page = inject(AppOpening).page;
  protected readonly oxels = apps[MY_OXELS];
  /** One that a failure has taken away never comes back: the box that it was built for may be closed. */
  protected readonly pages = linkedSignal<{ opened?: AppPage; hasFailed: boolean }, readonly AppPage[]>({
    source: () => ({ opened: this.page.answer(), hasFailed: !!this.page.failure() }),
    computation: ({ opened, hasFailed }, former) => {
      if (!opened || hasFailed) {
        return [];
      }
      return former?.source.opened === opened ? former.value : [opened];
    },
  });

  constructor() {
    let shown = this.pages().at(0);
    afterRenderEffect(() => {
      const opened = this.pages().at(0);
      if (shown && shown !== opened) {
        void this.holdFocus();
      }
      // After a failure too.
      shown = opened ?? shown;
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
