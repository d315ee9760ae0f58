import { ChangeDetectionStrategy, Component } from '@angular/core';

/** In which sizes it is sold. */
@Component({
  selector: 'vn-product-items',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductItems {}
