import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  inject,
  input,
  model,
  viewChildren,
} from '@angular/core';

interface Tab {
  id: number | string;
  name: string;
}

/** Chooses one of several panels. The one of a tab has the id 'vn-panel-' and the tab's, and is named by 'vn-tab-' and it. */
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
        (keydown.arrowleft)="step(-1)"
        (keydown.arrowright)="step(1)"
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
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');

  readonly label = input.required<string>();
  readonly tabs = input.required<readonly Of[]>();
  readonly shown = model.required<Of>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Where there is no room for all, an address may name one that is out of sight.
    afterRenderEffect(() => {
      const shown = this.buttons()[this.tabs().indexOf(this.shown())]?.nativeElement;
      if (shown) {
        host.scrollLeft = shown.offsetLeft - (host.clientWidth - shown.offsetWidth) / 2;
      }
    });
  }

  protected step(by: 1 | -1): void {
    const tabs = this.tabs();
    const next = (tabs.indexOf(this.shown()) + by + tabs.length) % tabs.length;
    this.shown.set(tabs[next]);
    this.buttons()[next].nativeElement.focus();
  }
}
