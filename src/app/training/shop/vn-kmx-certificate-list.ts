/*
 * Lists, page by page, the certificates behind one row of the coverage table. The row given as
 * input supplies the shop and the ids of the document types, and `list` turns these into filters
 * whenever it loads a page. Nothing is requested until `ngOnInit` starts the list.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';
import { mdiCertificateOutline } from '@mdi/js';

import type { Certificate, Shop, ShopCoverageRow } from '../../../contract/training';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnColumn } from '../../ui/table/vn-column';
import { VnTable } from '../../ui/table/vn-table';
import { DayPipe } from '../../ui/text/day-pipe';
import { expiredNow } from '../documents/expired-now';
import { KmxCertificatesService } from '../documents/kmx-certificates-service';
import { DocumentFilters } from '../documents/list/document-filters';
import { VnCertificateFile } from '../documents/vn-certificate-file';
import { OpenTrainingIds } from '../open-training-ids';

/** Dialog with the documents of one doc type, and of its renewals, that the employees of a shop have. */
@Component({
  selector: 'vn-kmx-certificate-list',
  imports: [DayPipe, TranslatePipe, VnCertificateFile, VnColumn, VnDialog, VnEmpty, VnTable],
  templateUrl: './vn-kmx-certificate-list.html',
  styleUrls: ['../warning.scss', './vn-kmx-certificate-list.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCertificateList implements OnInit {
  /**
   * Copied once, when the dialog is created, and handed to each request for a page.
   * `KmxShopService`, in contrast, reads the ids anew on each call.
   */
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly kmxCertificatesService = inject(KmxCertificatesService);
  protected readonly lang = inject(Translations).lang;

  readonly row = input.required<ShopCoverageRow>();
  /** `undefined` if the shop's title isn't loaded. */
  readonly shop = input.required<Pick<Shop, 'title'> | undefined>();
  readonly closed = output<unknown>();

  /**
   * The callback reads `row` only when a page is loaded. Reading it while the fields are
   * initialised would throw, since Angular hasn't set required inputs by then.
   */
  protected readonly list = new PagedList<Certificate>(
    (query) => {
      const { shop_ref_id: sid, updates } = this.row();
      // Updates `[3, 4]` become the filter `cid: '3,4'`, so one request covers the type and its
      // renewals.
      const filters: DocumentFilters = { sid, cid: updates.join(',') };
      // `filters` comes after the spread, so it replaces any that the list's query brings along.
      return this.kmxCertificatesService.getCertificates({ ...query, filters }, undefined, this.appIds);
    },
    { by: 'employee_last_name', order: 'asc' },
  );

  protected readonly isExpired = expiredNow();
  protected readonly icon = mdiCertificateOutline;

  /**
   * The earliest hook in which the required inputs can be read; the constructor would be too
   * early.
   */
  ngOnInit(): void {
    void this.list.restart();
  }
}
