/*
 * Lists the people or things that have one attribute, and the doc types that it requires, as two
 * tabs of a read-only dialog. The tabs and their rows are computed from the attribute, and the
 * first tab's name also from the open registry type. Picking a tab stores only its id, from which
 * the shown tab is looked up. The template renders both panels and hides the one that isn't shown.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';

import type { Designation } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { capital } from '../../../ui/text/capital-pipe';
import { VnTabs } from '../../../ui/vn-tabs';
import { pickableItem } from '../../registry/item-name';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { pickableDocType } from '../pickable-doc-type';
import { labelsFor } from '../registry-labels';

/** Dialog that shows who has an attribute, and which documents it requires. */
@Component({
  selector: 'vn-designation',
  imports: [TranslatePipe, VnDialog, VnTabs],
  template: `
    <vn-dialog closable wide [heading]="attribute().title" (closed)="closed.emit($event)">
      <vn-tabs
        [label]="attribute().title"
        [tabs]="tabs()"
        [shown]="shown()"
        (shownChange)="chosen.set($event.id)"
      />
      @for (tab of tabs(); track tab.id) {
        <section
          role="tabpanel"
          [id]="'vn-panel-' + tab.id"
          [attr.aria-labelledby]="'vn-tab-' + tab.id"
          [hidden]="tab !== shown()"
        >
          <ul>
            @for (row of tab.rows; track row.id) {
              <li>{{ row.name }}</li>
            } @empty {
              <li>{{ 'PHRASE.NA' | translate }}</li>
            }
          </ul>
        </section>
      }
    </vn-dialog>
  `,
  styleUrl: './vn-designation.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDesignation {
  private readonly open = inject(KmxCoursesSynchService);
  private readonly translations = inject(Translations);

  readonly attribute = input.required<Designation>();
  readonly closed = output<unknown>();

  /**
   * Holds an id and not a tab object, because `tabs` builds new objects whenever it is computed
   * again. The id must be one of those in `tabs`.
   */
  protected readonly chosen = signal('people');
  protected readonly tabs = computed(() => {
    // A list that the attribute lacks becomes empty, so its panel shows the "not available" text.
    const { employees = [], courses = [] } = this.attribute();
    return [
      {
        id: 'people',
        name: capital(this.translations.get(labelsFor(this.open.registryType()).owners)),
        rows: employees.map(pickableItem),
      },
      {
        id: 'types',
        name: this.translations.get('TRAINING.DOC_TYPE'),
        rows: courses.map(pickableDocType),
      },
    ];
  });
  /**
   * Returns an object from the current `tabs`, since the template compares panels with it by
   * identity.
   */
  protected readonly shown = computed(() => this.tabs().find(({ id }) => id === this.chosen())!);
}
