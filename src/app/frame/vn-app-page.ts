import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  effect,
  inject,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import { AppNamePipe } from '../core/app-name-pipe';
import { MY_OXELS, appWith } from '../core/apps';
import { nextFrame } from '../core/next-frame';
import { AddressPipe } from '../session/address-pipe';
import { StateRouter } from '../session/state-router';
import { Translations } from '../startup/translations';
import { PageTitle } from '../ui/page-title';
import { say } from '../ui/say';
import { VnLoading } from '../ui/vn-loading';
import { AppOpening } from './app-opening';

/** Milliseconds until screen readers are told that the next page is still loading. */
const LONG_WAIT = 2000;

/** Displays the page of the open app. The former page stays until the next one is ready. */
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
    // Avoids a layout shift: otherwise this element, while empty, would move down when the title above it appears.
    :host {
      display: contents;
    }

    div {
      position: relative;
      display: flex;
      flex: 1;
      flex-direction: column;
    }

    // The progress is in the middle of the visible area, however far the former page is scrolled.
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
    const [pageTitle, stateRouter] = [inject(PageTitle), inject(StateRouter)];
    const translations = inject(Translations);
    effect((onCleanup) => {
      if (this.isAwaited()) {
        // Most pages are there before this could be read.
        const waiting = setTimeout(() => say(translations.get('VERBS.LOADING')), LONG_WAIT);
        onCleanup(() => clearTimeout(waiting));
      }
    });
    let last: unknown = this.shown();
    afterRenderEffect(() => {
      const opened = this.shown();
      const outcome = opened ?? this.page.failure();
      if (last && !opened) {
        // Reset the scroll position. Otherwise the next page could start scrolled down, if the browser doesn't paint in
        // between.
        host.closest('main')!.scrollTo(0, 0);
      }
      // When the browser has just loaded the page, the keyboard starts at the top, with the links to skip the header.
      if (outcome && outcome !== last && (last || !stateRouter.isFirstPage())) {
        // Focusing an element before it is painted would make the browser lay out the whole page twice.
        void nextFrame().then(() => {
          // A failure is read by itself, but its buttons can be reached only if the focus isn't lost.
          if (opened || document.activeElement === document.body) {
            pageTitle.arrive();
          }
        });
      }
      last = outcome ?? last;
    });
  }
}
