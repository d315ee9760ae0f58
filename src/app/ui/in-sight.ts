import { ElementRef, Signal, effect, signal } from '@angular/core';

/** Whether any of an element is in sight. While it isn't there, none is. */
export function isInSight(element: Signal<ElementRef<Element> | undefined>): Signal<boolean> {
  const inSight = signal(false);
  effect((onCleanup) => {
    const watched = element()?.nativeElement;
    if (watched) {
      const observer = new IntersectionObserver((changes) => inSight.set(changes.at(-1)!.isIntersecting));
      observer.observe(watched);
      onCleanup(() => {
        observer.disconnect();
        inSight.set(false);
      });
    }
  });
  return inSight;
}
