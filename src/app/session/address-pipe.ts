import { Pipe, PipeTransform } from '@angular/core';

import { StateName, StateParams, addressOf } from './states';

/**
 * Converts the name and parameters of a screen into router commands: [routerLink]="'vontrelHome' | address: { home:
 * 'login' }"
 */
@Pipe({ name: 'address' })
export class AddressPipe implements PipeTransform {
  transform<Name extends StateName>(name: Name, params: StateParams<Name>): (string | number)[] {
    return addressOf(name, params);
  }
}
