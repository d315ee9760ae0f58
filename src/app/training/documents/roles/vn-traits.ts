/*
 * Shows one page of roles or attributes at a time; which of the two depends on the `Traits`
 * provider of the surrounding tab. Each page request goes through `Traits.getPage`, and its reply
 * also updates the group types and the registry type, from which the labels follow. Filtering by
 * group type changes the list's choice. Editing and looking open dialogs, and news from the traits
 * service keeps the list in step with what they save.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mdiCertificateOutline, mdiFilterVariant, mdiPencilOutline } from '@mdi/js';

import type { Designation } from '../../../../contract/training';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { OpenTrainingIds } from '../../open-training-ids';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { labelsFor } from '../registry-labels';
import type { Trait } from './trait';
import { NEWEST, Traits, TraitsReply } from './traits';
import { VnNeededDocTypes } from './vn-needed-doc-types';

/** Table of the roles or the attributes in the open category, with the documents that they require. */
@Component({
  selector: 'vn-traits',
  imports: [AboutPipe, CapitalPipe, TranslatePipe, VnColumn, VnEmpty, VnIcon, VnNeededDocTypes, VnTable],
  templateUrl: './vn-traits.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/tab.scss', './vn-traits.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTraits {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly dialogBoxService = inject(DialogBoxService);

  protected readonly open = inject(KmxCoursesSynchService);
  /**
   * Must stay above `list`, whose initializer already reads `filterNames` from it.
   */
  protected readonly traits = inject(Traits);
  /** Group types, such as teams. The user can list the groups of one type instead of the roles. */
  protected readonly groups = signal<TraitsReply['groups']>(undefined);
  protected readonly list = new PagedList<Trait>(
    async (query) => {
      // Taken anew for each request, so a page belongs to the category that is open when the
      // request starts. A category must be open by then.
      const place = { ...this.appIds.copy(), category: this.open.category()! };
      const { items, total, groups, registry_type } = await this.traits.getPage(place, query);
      this.open.learnType(registry_type);
      // A reply without groups clears those of an earlier reply.
      this.groups.set(groups);
      return { data: items, total };
    },
    { ...NEWEST, filterNames: this.traits.filterNames },
  );
  /**
   * Filter value as text: 7 becomes "7", and no filter becomes an empty string.
   */
  protected readonly kind = computed(() => String(this.list.choice().filters?.['type_id'] ?? ''));
  protected readonly labels = computed(() => labelsFor(this.open.registryType()));
  protected readonly icons = {
    edit: mdiPencilOutline,
    empty: mdiCertificateOutline,
    filter: mdiFilterVariant,
  };

  constructor() {
    // The category id is passed as a function, so it is read when needed and not just once here.
    keepChoiceInAddress(this.list, this.traits.tab, () => ({ category: this.open.categoryId() }));
    this.traits.news.keepInStep(this.list);
  }

  protected choose(type_id: string): void {
    void this.list.filterBy({ type_id });
  }

  /**
   * The trait carries the filters of the list that it came from, set in `Traits.getPage`.
   * `Traits.find` needs them to search the same list again before saving.
   */
  protected edit(trait: Trait): void {
    // Imported on demand, so the dialog's code loads when somebody first edits.
    const load = () => import('./vn-trait-dialog').then((m) => m.VnTraitDialog);
    void this.dialogBoxService.open(load, { traits: this.traits, trait });
  }

  protected look(attribute: Trait): void {
    const load = () => import('./vn-designation').then((m) => m.VnDesignation);
    void this.dialogBoxService.open(load, { attribute: attribute as Designation });
  }
}
