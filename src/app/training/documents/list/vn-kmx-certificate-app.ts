/*
 * Shows the documents that a `DocumentSearch` finds, and starts the actions on them. The component
 * provides that search itself, so the table, the reports and the search dialog share one instance,
 * which lives as long as the table. The list's signals drive the rest: a change of page, filter or
 * category empties the selection, and rows with a 3D model cause a token for the viewer to be
 * requested. Removing a filter or opening the dialog goes through the search, which updates the
 * list.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  untracked,
} from '@angular/core';
import {
  mdiCertificateOutline,
  mdiClose,
  mdiCloudUploadOutline,
  mdiDownload,
  mdiFilterVariant,
} from '@mdi/js';

import type { Certificate } from '../../../../contract/training';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { Loading } from '../../../core/loading';
import type { Identified } from '../../../core/merged';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../../ui/focus-beside';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { DayPipe, dayText } from '../../../ui/text/day-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { DocumentDialogs } from '../document-dialogs';
import { documentName } from '../document-name';
import { expiredNow } from '../expired-now';
import { KmxCertificatesSynchService } from '../kmx-certificates-synch-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { VnForegeviewer } from '../model/vn-foregeviewer';
import { ForgeToken, VnForgeviewerService } from '../model/vn-forgeviewer-service';
import { VnCertificateFile } from '../vn-certificate-file';
import type { DocumentFilters } from './document-filters';
import { DocumentSearch } from './document-search';
import { VnCertificateMenu } from './vn-certificate-menu';
import { VnDocumentReports } from './vn-document-reports';

/**
 * Any status other than 'READY' counts as no model, so such a document neither causes a token
 * request nor passes this check in the template.
 */
const hasModel = ({ forge_status }: Certificate): boolean => forge_status === 'READY';

/** Table of the documents in the open category, with their owners, dates and files. */
@Component({
  selector: 'vn-kmx-certificate-app',
  imports: [
    CapitalPipe,
    DayPipe,
    TranslatePipe,
    VnCertificateFile,
    VnCertificateMenu,
    VnColumn,
    VnDocumentReports,
    VnEmpty,
    VnForegeviewer,
    VnIcon,
    VnTable,
  ],
  templateUrl: './vn-kmx-certificate-app.html',
  styleUrls: [
    '../../../ui/search/bar.scss',
    '../../../ui/table/tab.scss',
    '../../warning.scss',
    './vn-kmx-certificate-app.scss',
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [DocumentSearch],
})
export class VnKmxCertificateApp {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly documentDialogs = inject(DocumentDialogs);
  protected readonly lang = inject(Translations).lang;

  protected readonly open = inject(KmxCoursesSynchService);
  protected readonly search = inject(DocumentSearch);
  /**
   * Field initializers run from top to bottom, so this must stay below `search`.
   */
  protected readonly list = this.search.list;
  protected readonly isOfPeople = computed(() => this.open.registryType() === 'EMPLOYEE');

  /** Ids of the selected rows. Opening another page, filter or category clears the selection. */
  protected readonly ticked = linkedSignal<unknown, readonly Identified['id'][]>({
    // Returns a new array whenever one of these signals changes, which counts as a new source and
    // runs the computation again. A signal that should clear the selection must be read here.
    source: () => [this.list.choice(), this.list.chosenPage(), this.open.categoryId()],
    computation: () => [],
  });
  /**
   * Keeps only ticked ids that are among the current items: with 3 and 7 ticked and rows 7 and 8
   * in the list, the result is row 7.
   */
  protected readonly tickedRows = computed(() =>
    this.list.items().filter(({ id }) => this.ticked().includes(id)),
  );
  /** Token for the viewer of 3D models. Without a token, the table offers no models. */
  protected readonly forge = new Loading<ForgeToken>();
  protected readonly icons = {
    documents: mdiCertificateOutline,
    download: mdiDownload,
    remove: mdiClose,
    search: mdiFilterVariant,
    upload: mdiCloudUploadOutline,
  };

  /**
   * `inject` works only while the component is being created, so the viewer's service is fetched
   * here and not inside the effect, which runs later.
   */
  constructor() {
    keepChoiceInAddress(this.list, '', () => ({ category: this.open.categoryId() }));
    inject(KmxCertificatesSynchService).keepInStep(this.list);
    const vnForgeviewerService = inject(VnForgeviewerService);
    // Only the list's items trigger this effect. The state of `forge` is read untracked: otherwise
    // the end of a failed request would run the effect again and send the next request at once,
    // without end. As it is, a new attempt waits until the items change.
    effect(() => {
      const hasModels = this.list.items().some(hasModel);
      untracked(() => {
        // One token serves all models, so none is requested while an answer is present or on its
        // way.
        if (hasModels && !this.forge.answer() && !this.forge.underWay()) {
          void this.forge.ask(() => vnForgeviewerService.getForgeToken());
        }
      });
    });
  }

  protected readonly about = documentName;
  /** Tells the checkboxes apart, although a person may have several documents of one type. */
  protected readonly nameOf = (row: Certificate): string =>
    `${documentName(row)}, ${dayText(row.issued_on, this.lang())}`;
  protected readonly isExpired = expiredNow();
  protected readonly hasModel = hasModel;
  /**
   * An `external_source_id` of 0 means that the document has no external source.
   */
  protected readonly isFromElsewhere = ({ external_source_id }: Certificate) => external_source_id > 0;

  /** Removes a filter, so that only those in `rest` remain. The focus stays near the removed button. */
  protected takeAway(rest: DocumentFilters): void {
    // Must come before the search, while the button that was clicked is still on the page. The
    // function it returns is called after the filters have changed.
    const goOn = focusBeside();
    this.search.search(rest);
    void goOn();
  }

  protected openSearch(): void {
    // Not awaited: the dialog opens without waiting for the options, and its pickers show their
    // loading state until these arrive.
    this.search.loadChoices();
    // The dynamic import loads the dialog's code on first use. A normal import of the class at the
    // top would make it part of the table's own code again.
    const load = () => import('./vn-document-search').then((m) => m.VnDocumentSearch);
    // Passes the table's own search object, so that the dialog edits the same draft and its search
    // refreshes this list.
    void this.dialogBoxService.open(load, { search: this.search });
  }

  /**
   * Hands over whole rows instead of ids, as they are at the moment of the click.
   */
  protected uploadForTicked(): void {
    void this.documentDialogs.showMultipleCertificateUploadDialog(this.tickedRows());
  }
}
