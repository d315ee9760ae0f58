import { Directive, ElementRef, afterNextRender, inject } from '@angular/core';

/** Toolbar with a single tab stop. The arrow keys move between its buttons. */
@Directive({
  selector: '[vnToolbar]',
  host: {
    role: 'toolbar',
    '(focusin)': 'stopAt($event.target)',
    '(keydown)': 'go($event)',
  },
})
export class VnToolbar {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => this.stopAt(this.buttons()[0]));
  }

  protected stopAt(stop: EventTarget | null): void {
    this.buttons().forEach((button) => (button.tabIndex = button === stop ? 0 : -1));
  }

  protected go(event: KeyboardEvent): void {
    const buttons = this.buttons();
    const current = buttons.indexOf(event.target as HTMLButtonElement);
    const stops: Record<string, number> = {
      ArrowLeft: current - 1,
      ArrowRight: (current + 1) % buttons.length,
      Home: 0,
      End: -1,
    };
    if (event.key in stops) {
      event.preventDefault();
      const next = buttons.at(stops[event.key]);
      next?.focus();
      // `focus()` stops scrolling as soon as an edge of the button is visible.
      next?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    }
  }

  private buttons(): HTMLButtonElement[] {
    return [...this.host.querySelectorAll('button')];
  }
}
