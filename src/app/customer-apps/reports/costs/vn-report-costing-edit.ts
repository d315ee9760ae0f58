/*
 * Edits one cost row in a form, or creates one if no row is passed in. `Editing` runs the form,
 * and the functions given to it connect it to the rest: `CostWriting` sends the changes, and the
 * `CostList` of the parent looks up and receives rows. They read the inputs only when they are
 * called, because required inputs have no value yet while the fields are created.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { CostReportForm, CostReportRow } from '../../../../contract/reports';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import type { CostList } from './cost-list';
import { CostWriting, costLabels, valuesOf } from './cost-writing';

/** Dialog that adds or changes the costs of an article. */
@Component({
  selector: 'vn-report-costing-edit',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnDialog, VnEditing, VnField],
  template: `
    <vn-dialog
      closable
      wide
      [heading]="(row() ? 'COSTS.EDIT' : 'COSTS.ADD') | translate"
      (closed)="closed.emit($event)"
    >
      <form [vnEditing]="editing">
        @let fields = editing.fields;
        <vn-field
          [label]="'COSTS.ARTICLE_NAME' | translate"
          [errors]="{ missing: 'MISC.REQUIRED' | translate }"
        >
          <input required autocomplete="off" [(vnControl)]="fields.article" />
        </vn-field>
        <vn-field [label]="'COSTS.CALCULATED' | translate">
          <input autocomplete="off" [(vnControl)]="fields.production_cost_calculated" />
        </vn-field>
        <vn-field [label]="'COSTS.LAST_PRICE' | translate">
          <textarea rows="3" [(vnControl)]="fields.last_price"></textarea>
        </vn-field>
        <vn-field [label]="'NOUNS.DESCRIPTION' | translate | capital">
          <textarea rows="3" [(vnControl)]="fields.description"></textarea>
        </vn-field>
      </form>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReportCostingEdit {
  private readonly writing = inject(CostWriting);

  /** The list that contains the row, or to which it is added. */
  readonly list = input.required<CostList>();
  /** The row to change, or `undefined` to add one. */
  readonly row = input<CostReportRow>();
  readonly closed = output<unknown>();

  protected readonly editing = new Editing<CostReportForm, CostReportRow | undefined>({
    // A row with the id 12 gives `costs 12`. A new row has no id, so it is named by the app of its
    // list instead.
    key: (row) => (row ? `costs ${row.id}` : `costs in ${this.list().appIds.app_uid}`),
    record: this.row,
    values: valuesOf,
    name: ({ article }) => article,
    labels: costLabels,
    // Gets the latest state of the row from the service, searching all pages if it has left the
    // current one.
    find: (row) => this.list().find(row),
    // The argument order differs: `Editing` passes the row last, `CostWriting.change` expects it
    // first.
    change: (before, after, row) => this.writing.change(row, before, after, this.list()),
    // Returns a function, not a row. Each call of `creation` sets up its own `CreateOnce`, so
    // repeated attempts have to go through the same returned function.
    create: () => this.writing.creation(this.list()),
    show: (row) => this.list().add(row),
    outcome: { underWay: 'COSTS.SAVING', done: 'COSTS.SAVED' },
  });
}
