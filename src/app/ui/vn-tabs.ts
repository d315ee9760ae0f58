import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  inject,
  input,
  model,
  viewChildren,
} from '@angular/core';

import type { AnyId } from '../core/ids';

interface Tab {
  id: AnyId;
  name: string;
}

/**
 * Tabs that select one of several panels. The panel of a tab needs the id `vn-panel-` + tab id, and `aria-labelledby`
 * with `vn-tab-` + tab id.
 */
@Component({
  selector: 'vn-tabs',
  template: `
    @for (tab of tabs(); track tab.id) {
      <button
        #button
        type="button"
        role="tab"
        [id]="'vn-tab-' + tab.id"
        [attr.aria-controls]="'vn-panel-' + tab.id"
        [attr.aria-selected]="tab === shown()"
        [tabIndex]="tab === shown() ? 0 : -1"
        (click)="shown.set(tab)"
        (keydown.arrowleft)="open($index - 1, $event)"
        (keydown.arrowright)="open($index + 1, $event)"
        (keydown.home)="open(0, $event)"
        (keydown.end)="open(-1, $event)"
      >
        {{ tab.name }}
      </button>
    }
  `,
  styleUrl: './vn-tabs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'tablist', '[attr.aria-label]': 'label()' },
})
export class VnTabs<Of extends Tab> {
  private readonly application = inject(ApplicationRef);
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');

  readonly label = input.required<string>();
  readonly tabs = input.required<readonly Of[]>();
  readonly shown = model.required<Of>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Scroll to the open tab: if it was opened by its URL, it may be outside of the visible part.
    afterRenderEffect(() => {
      const openButton = this.buttons()[this.tabs().indexOf(this.shown())]?.nativeElement;
      if (openButton) {
        host.scrollLeft = openButton.offsetLeft - (host.clientWidth - openButton.offsetWidth) / 2;
      }
    });
  }

  /** Opens a tab by keyboard. After the last tab comes the first one, and the other way round. */
  protected open(index: number, event: Event): void {
    // Browsers would also scroll the tabs or the page.
    event.preventDefault();
    const tabs = this.tabs();
    const next = (index + tabs.length) % tabs.length;
    this.shown.set(tabs[next]);
    this.buttons()[next].nativeElement.focus();
    // Render at once: Tab may be pressed before the next frame, and would lead into the panel that is about to be hidden.
    this.application.tick();
  }
}
