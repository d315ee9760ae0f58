import {
  ChangeDetectionStrategy,
  Component,
  afterRenderEffect,
  effect,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuTrigger } from '@angular/material/menu';

import { VnIcon } from './vn-icon';

/**
 * Button for a menu in every card or row of a list. The menu is created when it is opened for the first time, since
 * creating all menus would take a third of the time that the list needs to render.
 * <vn-menu-button #more [menu]="menu()" />, and beside it @if (more.isWanted()) { <mat-menu #menu> }
 */
@Component({
  selector: 'vn-menu-button',
  imports: [MatMenuTrigger, VnIcon],
  template: `
    @if (menu(); as menu) {
      <button type="button" class="vn-icon-button" [attr.aria-label]="label()" [matMenuTriggerFor]="menu">
        <vn-icon [path]="icon()" />
      </button>
    } @else {
      <button
        type="button"
        class="vn-icon-button"
        aria-haspopup="menu"
        [attr.aria-label]="label()"
        (click)="isWanted.set(true)"
      >
        <vn-icon [path]="icon()" />
      </button>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
    }

    vn-icon {
      width: 1.25rem;
      height: 1.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMenuButton {
  private readonly trigger = viewChild(MatMenuTrigger);

  readonly label = input.required<string>();
  readonly icon = input.required<string>();
  /** `undefined` until the menu was created. */
  readonly menu = input.required<MatMenu | undefined>();

  /**
   * Id of the record that the menu belongs to. If it changes, the open menu closes: a table reuses its rows for the
   * records of the next page.
   */
  readonly of = input<number | string>();

  readonly isWanted = signal(false);

  constructor() {
    effect(() => {
      this.of();
      untracked(() => this.trigger()?.closeMenu());
    });
    afterRenderEffect(() => {
      const trigger = this.trigger();
      untracked(() => trigger?.openMenu());
    });
  }
}
