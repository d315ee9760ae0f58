import { CdkTrapFocus } from '@angular/cdk/a11y';
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef, Type, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { Loading } from '../../core/loading';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { LazyCode } from '../../ui/lazy-code';
import { VnLoading } from '../../ui/vn-loading';
import { ExplorerDoor } from './explorer-door';

/**
 * Panel that slides in over the current page and contains the explorer. Buttons open it by its id. The code of the
 * explorer is loaded when the panel opens for the first time.
 */
@Component({
  selector: 'vn-explorer-panel',
  imports: [CdkTrapFocus, NgComponentOutlet, TranslatePipe, VnLoading],
  template: `
    <div
      #panel
      class="panel"
      role="dialog"
      tabindex="-1"
      cdkTrapFocus
      [attr.aria-label]="'INSIDE_PAGE.NAVBAR.NAVIGATION' | translate"
    >
      @if (view.answer(); as explorer) {
        <ng-container *ngComponentOutlet="explorer" />
      } @else {
        <vn-loading [of]="view" />
      }
    </div>
  `,
  styleUrl: './vn-explorer-panel.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [ExplorerDoor],
  host: {
    id: 'vn-explorer',
    popover: 'auto',
    '(beforetoggle)': 'follow($event.newState)',
    '(click)': 'closeBehind($event)',
  },
})
export class VnExplorerPanel {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly door = inject(ExplorerDoor);
  private readonly lazyCode = inject(LazyCode);
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  protected readonly view = new Loading<Type<unknown>>();

  constructor() {
    // Close the panel after each navigation, such as by the browser's Back button, so that the new page is visible.
    inject(StateRouter)
      .reached.pipe(takeUntilDestroyed())
      .subscribe(() => this.door.close());
  }

  protected follow(state: ToggleEvent['newState']): void {
    this.door.isOpen.set(state === 'open');
    // Set `autofocus` only when the panel is about to open. In the template, it would make the browser lay out the
    // whole page again, to check whether the panel is visible.
    this.panel().nativeElement.autofocus = true;
    if (this.door.isOpen() && !this.view.answer()) {
      void this.view.ask(() => this.load());
    }
  }

  /**
   * Closes the panel after a click on one of its links, or on the shaded area beside it. That area covers the page, so
   * the click does nothing else.
   */
  protected closeBehind({ target }: Event): void {
    if (target === this.element || (target as Element).closest('a')) {
      this.door.close();
    }
  }

  private load(): Promise<Type<unknown>> {
    return this.lazyCode.load(import('./vn-explorer').then((m) => m.VnExplorer));
  }
}
