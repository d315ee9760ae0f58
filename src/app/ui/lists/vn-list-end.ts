import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';

/** As long as any page may be. Of a longer list, only what comes near the window is drawn. */
export const LONGEST_PAGE = 200;

/** Stands below what is drawn of a long list. The rest is due once somebody comes near. */
@Component({
  selector: 'vn-list-end',
  template: '',
  styles: `
    /* Begins before the last ones come into sight. */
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
