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
 * For menus that stand in every card of a list, and would take a third of the time that the list needs to be
 * drawn. Each is built when it is asked for the first time:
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
  /** None until it has been built. */
  readonly menu = input.required<MatMenu | undefined>();

  /** Id of what the menu is about, where that may change: the next page of a table takes over the places of this one. */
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
