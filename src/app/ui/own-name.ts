import { ElementRef, inject } from '@angular/core';

/** For a family of views that are one component with many names: the one that this view stands under on its page. */
export const ownName = (): string => inject<ElementRef<Element>>(ElementRef).nativeElement.localName;
