import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { ContextRow } from '../../contract/boxes';
import { Appdatasynch } from '../core/appdatasynch';
import { VnBoxCard } from '../ui/boxes/vn-box-card';
import { ownName } from '../ui/own-name';

/**
 * A context in a list, as a tile or as a row. Its link opens the current app in that context: in Tasks, for example, it
 * leads to the tasks of the context.
 */
@Component({
  selector: 'vn-context, vn-context-list',
  imports: [VnBoxCard],
  template: `<vn-box-card [box]="box()" [isRow]="isRow" [app]="app" />`,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnContext {
  readonly box = input.required<ContextRow>();

  protected readonly app = inject(Appdatasynch).value()?.app.uri;
  protected readonly isRow = ownName() === 'vn-context-list';
}
