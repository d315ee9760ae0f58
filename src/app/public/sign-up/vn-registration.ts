import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** Creates an account, and signs its owner in. */
@Component({
  selector: 'vn-registration',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRegistration {
  /** The brand of the address, if it names one. */
  readonly cluster = input<string>();
  /** The new user is signed in. */
  readonly signedIn = output();
}
