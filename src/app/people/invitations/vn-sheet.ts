import { ChangeDetectionStrategy, Component, input } from '@angular/core';

export interface Column<Row> {
  field: keyof Row;
  name: string;
}

/** Rows of a spreadsheet. On a phone each stands by itself, with the names of its fields. */
@Component({
  selector: 'vn-sheet',
  template: `
    <table role="table">
      <thead role="rowgroup">
        <tr role="row">
          @for (column of columns(); track column.field) {
            <th role="columnheader" scope="col">{{ column.name }}</th>
          }
        </tr>
      </thead>
      <tbody role="rowgroup">
        @for (row of rows(); track $index) {
          <tr role="row">
            @for (column of columns(); track column.field) {
              <td role="cell" [attr.data-name]="column.name">{{ row[column.field] }}</td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './vn-sheet.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSheet<Row> {
  readonly columns = input.required<readonly Column<Row>[]>();
  readonly rows = input.required<readonly Row[]>();
}
