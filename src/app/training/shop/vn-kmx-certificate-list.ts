import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';
import { mdiCertificateOutline } from '@mdi/js';

import type { Certificate, Shop, ShopCoverageRow } from '../../../contract/training';
import { minutes } from '../../core/minutes';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnColumn } from '../../ui/table/vn-column';
import { VnTable } from '../../ui/table/vn-table';
import { DayPipe } from '../../ui/text/day-pipe';
import { documentName } from '../documents/document-name';
import { isExpired, linkOf } from '../documents/document-state';
import { KmxCertificatesService } from '../documents/kmx-certificates-service';
import { DocumentFilters } from '../documents/list/document-filters';

/** The documents that one figure of a shop counts. */
@Component({
  selector: 'vn-kmx-certificate-list',
  imports: [DayPipe, TranslatePipe, VnColumn, VnDialog, VnEmpty, VnTable],
  templateUrl: './vn-kmx-certificate-list.html',
  styleUrls: ['../warning.scss', './vn-kmx-certificate-list.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCertificateList implements OnInit {
  private readonly now = minutes();
  protected readonly kmxCertificatesService = inject(KmxCertificatesService);
  protected readonly lang = inject(Translations).lang;

  readonly row = input.required<ShopCoverageRow>();
  /** Absent when it is not known. */
  readonly shop = input.required<Pick<Shop, 'title'> | undefined>();
  readonly closed = output<unknown>();

  protected readonly list = new PagedList<Certificate>(
    (query) => {
      const { shop_ref_id: sid, updates } = this.row();
      const filters: DocumentFilters = { sid, cid: updates.join(',') };
      return this.kmxCertificatesService.getCertificates({ ...query, filters });
    },
    { by: 'employee_last_name', order: 'asc' },
  );

  protected readonly about = documentName;
  protected readonly icon = mdiCertificateOutline;
  protected readonly linkOf = linkOf;

  ngOnInit(): void {
    void this.list.restart();
  }

  protected isExpired(certificate: Certificate): boolean {
    return isExpired(certificate, this.now());
  }
}
