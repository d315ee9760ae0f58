import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { Translations } from '../../startup/translations';
import { ClusterSynchronizer } from '../../stores/cluster-synchronizer';
import { contextList } from '../../stores/context-list';
import { SummaryService } from '../summary-service';

const CONTEXTS_SHOWN = 5;

/** Figures on the dashboard of a box. Each is requested once, and shared by all cards. */
@Injectable()
export class BoxFigures {
  private readonly clusterSynchronizer = inject(ClusterSynchronizer);
  private readonly summaryService = inject(SummaryService);
  private readonly translations = inject(Translations);
  /** Read only once, since the page is created anew for each box. */
  private readonly box = inject(BoxSyncService).value()!;
  private readonly objid = Number(this.box.objid);

  /** The first contexts directly inside the box, and their total number. */
  readonly contexts = contextList(() => this.objid, {
    order: 'datefirst',
    perPage: CONTEXTS_SHOWN,
    isPreview: true,
  });
  /** Name of the person or organization that owns the box. */
  readonly owner = new Loading<string>();

  constructor() {
    void this.contexts.restart();
    void this.owner.ask(() => this.findOwner());
  }

  private async findOwner(): Promise<string> {
    const { organization_title, cluster_id } = this.box;
    if (organization_title) {
      return organization_title;
    }
    // Boxes of this brand never belong to a person, so show "no organization" instead of the name of an owner.
    return this.clusterSynchronizer.shortNameOf(cluster_id) === 'pallido'
      ? this.translations.get('MISC.NO_ORG')
      : this.summaryService.getPlaceOwner(this.objid);
  }
}
