import { Injectable, computed, inject, signal } from '@angular/core';
import type { Params } from '@angular/router';
import { merge } from 'rxjs';

import type { DocCategoriesReply, DocCategory, DocTypeKind, RegistryType } from '../../../contract/training';
import { BoxScope } from '../../core/box-scope';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { hasCreatePermission } from '../../core/open-box';
import { OpenPage } from '../../core/open-page';
import { readStored } from '../../session/stored';
import { TextKey, Translations } from '../../startup/translations';
import { KmxSrv } from '../kmx-srv';
import { OpenTrainingIds } from '../open-training-ids';
import { KmxCoursesService } from './kmx-courses-service';
import { DocTypeChoice } from './types/doc-type-choice';
import { DocTypeNews } from './types/doc-type-news';

const STORED_CATEGORY = 'kmx_selected_doc_type';

/** The statistics search for missing first documents or missing renewals, so they ask for both kinds of doc types. */
const IN_STATS: readonly DocTypeKind[] = ['PRIMO CORSO', 'AGGIORNAMENTO'];

/** Id of the option "All categories". Nothing can be created while it is chosen. */
export const ALL_CATEGORIES = -1;

/** The open category of the Document app, and the doc types for its documents. Tabs and dialogs share them. */
@Injectable({ providedIn: 'root' })
export class KmxCoursesSynchService {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly kmxCoursesService = inject(KmxCoursesService);
  private readonly kmxSrv = inject(KmxSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly openPage = inject(OpenPage);
  private readonly translations = inject(Translations);

  readonly loading = new Loading<DocCategoriesReply>().reloadAfterFailedChange();
  /**
   * Type of the registry, such as "EMPLOYEE" for people, as set by `learnType`. The response with the categories may
   * lack it.
   */
  private readonly toldType = signal<RegistryType | undefined>(undefined);
  readonly registryType = computed(() => this.toldType() ?? this.loading.answer()?.registry_type);
  /**
   * The categories of the box. On the tab with the documents, users who may create in the box can also choose all
   * categories together.
   */
  readonly categories = computed<readonly DocCategory[]>(() => {
    const items = this.loading.answer()?.items ?? [];
    const hasAll = items.length > 0 && this.isList() && this.mayCreateAnywhere();
    const title = this.translations.get('TRAINING.ALL_CATEGORIES');
    return hasAll ? [...items, { id: ALL_CATEGORIES, title, can_edit: false }] : items;
  });

  private readonly isList = computed(() => !this.openPage.tab()?.id);
  /** Id of the category that was chosen last, even in another browser window. Used if the URL names none. */
  private readonly last = computed<unknown>(() => {
    this.openPage.visit();
    return readStored<Partial<DocCategory>>(STORED_CATEGORY, {})?.id;
  });
  /** Query parameters that all tabs share. */
  readonly inAddress = computed<Params>(() => {
    const { category } = this.openPage.query();
    return { category };
  });
  /**
   * The open category, as in the latest response: its title and the user's rights may have changed since it was chosen.
   */
  readonly category = computed(() => {
    const wanted = this.inAddress()['category'] ?? this.last();
    return this.categories().find(({ id }) => sameId(id, wanted)) ?? this.categories().at(0);
  });

  readonly categoryId = computed(() => this.category()?.id);
  /** Whether the service has answered that there is no category; `false` while loading and after a failure. */
  readonly hasNoCategory = computed(() => {
    const { answer, failure, underWay } = this.loading;
    return !!answer() && !failure() && !underWay() && !this.category();
  });

  readonly mayEdit = computed(() => {
    const category = this.category();
    return !!category && (category.can_edit || this.openBox()?.edit === '1');
  });
  /** Whether the user may create in all categories of the box. */
  private readonly mayCreateAnywhere = computed(() => hasCreatePermission(this.openBox() ?? {}));
  /** Text that says why nothing can be created here; `undefined` if the user may create. */
  readonly noCreating = computed<TextKey | undefined>(() => {
    if (this.category()?.id === ALL_CATEGORIES) {
      return 'TRAINING.CHOOSE_CATEGORY';
    }
    return this.mayEdit() || (this.category() && this.mayCreateAnywhere()) ? undefined : 'MISC.NO_CREATING';
  });
  readonly mayCreate = computed(() => !this.noCreating());

  /** Doc types that the documents of the open category can have. */
  readonly docTypes = new DocTypeChoice(this.categoryId, (category) =>
    this.kmxCoursesService.getCourses(
      category,
      this.appIds.copy(),
      this.openPage.tab()?.id === 'stats' ? IN_STATS : undefined,
    ),
  );

  /**
   * Whether the table of doc types shows how many documents of each type are still needed. Stored here, so that the
   * choice survives a visit to another tab.
   */
  readonly showsTodo = signal(false);

  constructor() {
    inject(BoxScope).join(() => {
      this.showsTodo.set(false);
      this.toldType.set(undefined);
      this.loading.clear();
      this.docTypes.loading.clear();
    });
    const docTypeNews = inject(DocTypeNews);
    merge(docTypeNews.on('created'), docTypeNews.on('changed'), docTypeNews.on('deleted')).subscribe(() =>
      this.docTypes.load(),
    );
  }

  /**
   * Stores the type of the registry, such as "EMPLOYEE" for people, which the response with the categories may lack.
   * Without it, dialogs would call people "items" and refuse the files of 3D models.
   */
  learnType(type: RegistryType | undefined): void {
    this.toldType.update((known) => type ?? known);
  }

  /** Called whenever the user navigates to the Document app, since others may change the user's rights at any time. */
  loadCategories(): void {
    void this.loading.ask(() => this.kmxSrv.listDocCategory());
  }

  /** Opens another category. Its lists start on their first page, without a filter by doc type. */
  setCourseCategory(category: DocCategory): void {
    localStorage.setItem(STORED_CATEGORY, JSON.stringify(category));
    this.openPage.forgetTabs();
    void this.openPage.want({ category: category.id, page: null, courses: null });
  }
}
