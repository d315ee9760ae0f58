import { DestroyRef, Directive, TemplateRef, inject } from '@angular/core';

import { TopBar } from '../core/top-bar';

/** Shows a notice of the open page in the top bar, where it covers nothing and moves nothing. */
@Directive({ selector: '[vnInTopBar]' })
export class VnInTopBar {
  constructor() {
    const { notice } = inject(TopBar);
    notice.set(inject<TemplateRef<unknown>>(TemplateRef));
    inject(DestroyRef).onDestroy(() => notice.set(undefined));
  }
}
