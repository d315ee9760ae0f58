import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Type, computed, effect, inject, untracked } from '@angular/core';

import { DOCUMENTS, appWith } from '../../core/apps';
import { CreatePermission } from '../../core/create-permission';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { OpenPage } from '../../core/open-page';
import { loaded } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnLoading } from '../../ui/vn-loading';
import { VnTabs } from '../../ui/vn-tabs';
import { documentTabs } from './document-tabs';
import { KmxCoursesSynchService } from './kmx-courses-synch-service';

/** The documents that a box keeps of people or things, category by category, and all that decides about them. */
@Component({
  selector: 'vn-kmx-course',
  imports: [NgComponentOutlet, TranslatePipe, VnEmpty, VnLoading, VnTabs],
  templateUrl: './vn-kmx-course.html',
  styleUrl: './vn-kmx-course.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCourse {
  private readonly translations = inject(Translations);

  protected readonly app = appWith(DOCUMENTS);
  protected readonly openPage = inject(OpenPage);
  protected readonly open = inject(KmxCoursesSynchService);
  private readonly openTab = this.openPage.oneOf(documentTabs);
  protected readonly tabs = computed(() => {
    const isOfPeople = this.open.registryType() === 'EMPLOYEE';
    return documentTabs.map((tab) => {
      const title = (isOfPeople && tab.titleForPeople) || [tab.title];
      return { ...tab, name: title.map((key) => this.translations.get(key)).join('/') };
    });
  });
  protected readonly tab = computed(() => this.tabs().find(({ id }) => id === this.openTab().id)!);
  protected readonly loadingView = new Loading<{ tab: string; view: Type<unknown> }>();
  /** Not that of the tab before, which stays until this one has come. */
  protected readonly view = computed(() => {
    const loaded = this.loadingView.answer();
    return loaded?.tab === this.tab().id ? loaded.view : undefined;
  });

  constructor() {
    inject(CreatePermission).decideBy(this.open.mayCreate);
    this.open.open();
    effect(() => {
      this.open.categoryId();
      untracked(() => this.open.loadDocTypes());
    });
    effect(() => {
      const { id, load } = this.openTab();
      if (load) {
        const failed = this.translations.get('NOTIFICATIONS.ON_ERROR');
        untracked(() => this.loadingView.ask(async () => ({ tab: id, view: await loaded(load(), failed) })));
      }
    });
  }

  protected choose(id: string): void {
    this.open.setCourseCategory(this.open.categories().find((category) => sameId(category.id, id))!);
  }
}
