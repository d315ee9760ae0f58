import { ElementRef, inject } from '@angular/core';

/** Returns the element name of the current component. For a component that is used under several names. */
export const ownName = (): string => inject<ElementRef<Element>>(ElementRef).nativeElement.localName;
