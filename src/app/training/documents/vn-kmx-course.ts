import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Type, computed, effect, inject, untracked } from '@angular/core';

import { DOCUMENTS, appWith } from '../../core/apps';
import { CreatePermission } from '../../core/create-permission';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { OpenPage } from '../../core/open-page';
import { loaded } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnLoading } from '../../ui/vn-loading';
import { VnTabs } from '../../ui/vn-tabs';
import { documentViews } from './document-views';
import { KmxCoursesSynchService } from './kmx-courses-synch-service';

/** What some tabs are called where the registry holds people. */
const namesForPeople: Readonly<Record<string, readonly TextKey[] | undefined>> = {
  mansione: ['NOUNS.ROLES', 'INSIDE_PAGE.APPS.GROUPS'],
  designation: ['NOUNS.DESIGNATIONS'],
};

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
  protected readonly tabs = computed(() => {
    const isOfPeople = this.open.registryType() === 'EMPLOYEE';
    return this.app.tabs!.map((tab) => ({
      ...tab,
      name:
        (isOfPeople && namesForPeople[tab.id]?.map((key) => this.translations.get(key)).join('/')) ||
        this.translations.get(tab.nameKey!),
    }));
  });
  protected readonly tab = computed(() => this.tabs().find(({ id }) => id === this.openPage.tab()!.id)!);
  protected readonly loadingView = new Loading<{ tab: string; view: Type<unknown> }>();
  /** Not that of the tab before, which stays until this one has come. */
  protected readonly view = computed(() => {
    const loaded = this.loadingView.answer();
    return loaded?.tab === this.tab().id ? loaded.view : undefined;
  });

  constructor() {
    inject(CreatePermission).decideBy(this.open.mayCreate);
    this.open.open();
    const category = computed(() => this.open.category()?.id);
    effect(() => {
      category();
      untracked(() => this.open.loadDocTypes());
    });
    const tab = computed(() => this.tab().id);
    effect(() => {
      const load = documentViews[tab()];
      if (load) {
        const failed = this.translations.get('NOTIFICATIONS.ON_ERROR');
        const ask = async () => ({ tab: tab(), view: await loaded(load(), failed) });
        untracked(() => this.loadingView.ask(ask));
      }
    });
  }

  protected isToCome(tab: string): boolean {
    return !documentViews[tab];
  }

  protected choose(id: string): void {
    this.open.setCourseCategory(this.open.categories().find((category) => sameId(category.id, id))!);
  }
}
