import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';

/** Number of rows up to which a page is rendered completely. Longer lists render the rest while the user scrolls. */
export const LONGEST_PAGE = 200;

/** Invisible marker at the end of the rendered part of a long list. `isNear` tells when to render more. */
@Component({
  selector: 'vn-list-end',
  template: '',
  styles: `
    /* The marker begins above the end of the list, so that more rows are rendered before the user gets there. */
    :host {
      display: block;
      height: 150vh;
      margin-top: -150vh;
      visibility: hidden;
      pointer-events: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListEnd {
  private readonly near = signal(false);
  readonly isNear = this.near.asReadonly();

  constructor() {
    const observer = new IntersectionObserver((changes) => this.near.set(changes.at(-1)!.isIntersecting));
    observer.observe(inject<ElementRef<Element>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
