import { Injectable, computed, inject, signal } from '@angular/core';
import type { Params } from '@angular/router';
import { merge } from 'rxjs';

import type {
  DocCategoriesReply,
  DocCategory,
  DocTypesReply,
  RegistryType,
} from '../../../contract/training';
import { BoxScope } from '../../core/box-scope';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { hasCreatePermission } from '../../core/open-box';
import { OpenPage } from '../../core/open-page';
import { readStored } from '../../session/stored';
import { TextKey, Translations } from '../../startup/translations';
import { KmxSrv } from '../kmx-srv';
import { KmxCoursesService } from './kmx-courses-service';
import { DocTypeNews } from './types/doc-type-news';

const STORED_CATEGORY = 'kmx_selected_doc_type';

/** Stands for all categories at once. Nothing can be created in it. */
export const ALL_CATEGORIES = -1;

/** The category that is open in the Document app, with its doc types. Every tab and every dialog works in that one. */
@Injectable({ providedIn: 'root' })
export class KmxCoursesSynchService {
  private readonly kmxCoursesService = inject(KmxCoursesService);
  private readonly kmxSrv = inject(KmxSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly openPage = inject(OpenPage);
  private readonly translations = inject(Translations);

  readonly loading = new Loading<DocCategoriesReply>();
  /** As the schema of a list has told it. */
  private readonly toldType = signal<RegistryType | undefined>(undefined);
  readonly registryType = computed(() => this.toldType() ?? this.loading.answer()?.registry_type);
  /** Whoever may create in the box also sees the documents of all categories together. */
  readonly categories = computed<readonly DocCategory[]>(() => {
    const items = this.loading.answer()?.items ?? [];
    const hasAll = items.length > 0 && this.isList() && hasCreatePermission(this.openBox() ?? {});
    const title = this.translations.get('TRAINING.ALL_CATEGORIES');
    return hasAll ? [...items, { id: ALL_CATEGORIES, title, can_edit: false }] : items;
  });

  private readonly isList = computed(() => !this.openPage.tab()?.id);
  /** Chosen last, also in another window. An address without any, such as the link of the app, leads there. */
  private readonly last = computed<unknown>(() => {
    this.openPage.visit();
    return Object(readStored<Partial<DocCategory>>(STORED_CATEGORY)).id;
  });
  /** What the address says of all tabs together. */
  readonly inAddress = computed<Params>(() => {
    const { category } = this.openPage.query();
    return { category };
  });
  /** As the service tells of it now: title and rights may have changed since it was chosen. */
  readonly category = computed(() => {
    const wanted = this.inAddress()['category'] ?? this.last();
    return this.categories().find(({ id }) => sameId(id, wanted)) ?? this.categories().at(0);
  });

  readonly categoryId = computed(() => this.category()?.id);
  /** That is certain: it is neither on its way nor failed to come. */
  readonly hasNoCategory = computed(() => {
    const { answer, failure, underWay } = this.loading;
    return !!answer() && !failure() && !underWay() && !this.category();
  });

  readonly mayEdit = computed(() => {
    const category = this.category();
    return !!category && (category.can_edit || this.openBox()?.edit === '1');
  });
  /** Why nothing can be created in it, if so. */
  readonly noCreating = computed<TextKey | undefined>(() => {
    if (this.category()?.id === ALL_CATEGORIES) {
      return 'TRAINING.CHOOSE_CATEGORY';
    }
    return this.mayEdit() ? undefined : 'MISC.NO_CREATING';
  });
  readonly mayCreate = computed(() => !this.noCreating());

  readonly loadingDocTypes = new Loading<DocTypesReply & { category: number; visit: number }>();
  /** Over when they have come, or have failed to. */
  docTypesAsked: Promise<void> = Promise.resolve();
  /** Doc types to choose from, also while they are asked for anew. Those of another category say nothing of this one. */
  readonly knownDocTypes = computed(() => {
    const answer = this.loadingDocTypes.answer();
    return answer && answer.category === this.category()?.id ? answer.items : undefined;
  });
  /** Doc types as this visit has read them: those from before may lack what its address asks for. */
  readonly currentDocTypes = computed(() =>
    this.loadingDocTypes.answer()?.visit === this.openPage.visit() ? this.knownDocTypes() : undefined,
  );

  /** Whether each doc type tells how many still need it. Whoever records a document on another tab comes back to see. */
  readonly showsTodo = signal(false);

  constructor() {
    inject(BoxScope).join(() => {
      this.showsTodo.set(false);
      this.toldType.set(undefined);
      this.loading.clear();
      this.loadingDocTypes.clear();
    });
    const docTypeNews = inject(DocTypeNews);
    merge(docTypeNews.on('created'), docTypeNews.on('changed'), docTypeNews.on('deleted')).subscribe(() =>
      this.loadDocTypes(),
    );
  }

  /** Categories may lack it: then dialogs would call people "items", and refuse the files of models. */
  learnType(type: RegistryType | undefined): void {
    this.toldType.update((known) => type ?? known);
  }

  /** Rights come and go while somebody works here. */
  loadCategories(): void {
    void this.loading.ask(() => this.kmxSrv.listDocCategory());
  }

  /** Its lists begin on their first page, and with all of its doc types. */
  setCourseCategory(category: DocCategory): void {
    localStorage.setItem(STORED_CATEGORY, JSON.stringify(category));
    this.openPage.forgetTabs();
    void this.openPage.want({ category: category.id, page: null, courses: null });
  }

  /** For each tab and each dialog: colleagues add some while somebody works here. */
  loadDocTypes(): void {
    const category = this.category();
    const visit = this.openPage.visit();
    if (category) {
      this.docTypesAsked = this.loadingDocTypes.ask(async () => ({
        ...(await this.kmxCoursesService.getCourses(category.id)),
        category: category.id,
        visit,
      }));
    }
  }
}
