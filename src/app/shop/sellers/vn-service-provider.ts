import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Makes the user a seller, or changes what is known of one. */
@Component({
  selector: 'vn-service-provider',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnServiceProvider {
  /** From the address: the one to change. */
  readonly id = input<string>();
}
