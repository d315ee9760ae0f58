import { Directive, ElementRef, afterNextRender, inject } from '@angular/core';

/** One stop for Tab, whose buttons the arrow keys go through. */
@Directive({
  selector: '[vnToolbar]',
  host: {
    role: 'toolbar',
    '(focusin)': 'stopAt($event.target)',
    '(keydown.arrowLeft)': 'go($event, -1)',
    '(keydown.arrowRight)': 'go($event, 1)',
    '(keydown.home)': 'go($event, -Infinity)',
    '(keydown.end)': 'go($event, Infinity)',
  },
})
export class VnToolbar {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly Infinity = Infinity;

  constructor() {
    afterNextRender(() => this.stopAt(this.buttons()[0]));
  }

  protected stopAt(stop: EventTarget | null): void {
    this.buttons().forEach((button) => (button.tabIndex = button === stop ? 0 : -1));
  }

  protected go(event: Event, steps: number): void {
    event.preventDefault();
    const buttons = this.buttons();
    const next = buttons.indexOf(event.target as HTMLButtonElement) + steps;
    buttons.at(Math.abs(steps) > 1 ? (steps < 0 ? 0 : -1) : next % buttons.length)?.focus();
  }

  private buttons(): HTMLButtonElement[] {
    return [...this.host.querySelectorAll('button')];
  }
}
