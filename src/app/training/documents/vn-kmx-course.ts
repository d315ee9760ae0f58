import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';

import { DOCUMENTS, appWith } from '../../core/apps';
import { CreatePermission } from '../../core/create-permission';
import { sameId } from '../../core/ids';
import { OpenPage } from '../../core/open-page';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnLoading } from '../../ui/vn-loading';
import { VnTabViews } from '../../ui/vn-tab-views';
import { documentTabsFor } from './document-tabs';
import { KmxCoursesSynchService } from './kmx-courses-synch-service';
import { DocumentRights } from './rights/document-rights';
import { ForgeApp } from './rights/forge-app';

/** The Document app: documents of people or things, by category, and the settings for them. */
@Component({
  selector: 'vn-kmx-course',
  imports: [TranslatePipe, VnEmpty, VnLoading, VnTabViews],
  templateUrl: './vn-kmx-course.html',
  styleUrl: './vn-kmx-course.scss',
  providers: [DocumentRights, ForgeApp],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCourse {
  private readonly translations = inject(Translations);

  protected readonly app = appWith(DOCUMENTS);
  protected readonly openPage = inject(OpenPage);
  protected readonly open = inject(KmxCoursesSynchService);
  /**
   * Filters of the statistics that find people who lack a document of one type. Switching tabs removes them from the
   * URL, so that the statistics open without this search next time.
   */
  protected readonly unsought = { filter_course_todo: undefined, filter_course_id: undefined };
  private readonly offered = computed(() => documentTabsFor(this.open.registryType()));
  protected readonly openTab = this.openPage.oneOf(this.offered);
  protected readonly tabs = computed(() =>
    this.offered().map((tab) => ({
      ...tab,
      name: tab.title.map((key) => this.translations.get(key)).join('/'),
    })),
  );

  constructor() {
    inject(CreatePermission).decideBy(this.open.noCreating);
    effect(() => {
      this.openPage.visit();
      untracked(() => this.open.loadCategories());
    });
    effect(() => {
      this.openPage.visit();
      this.open.categoryId();
      untracked(() => this.open.docTypes.load());
    });
    effect(() => {
      const category = this.open.categoryId();
      if (category !== undefined && !this.open.inAddress()['category']) {
        // Put the category into the URL, so that a shared link and the browser's Back button open the same one.
        untracked(() => void this.openPage.want({ category }, { replaceUrl: true }));
      }
    });
  }

  protected choose(id: string): void {
    this.open.setCourseCategory(this.open.categories().find((category) => sameId(category.id, id))!);
  }
}
