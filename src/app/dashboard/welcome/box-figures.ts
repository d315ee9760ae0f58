import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { Translations } from '../../startup/translations';
import { ClusterSynchronizer } from '../../stores/cluster-synchronizer';
import { contextList } from '../../stores/context-list';
import { SummaryService } from '../summary-service';

const CONTEXTS_SHOWN = 5;

/** The figures of a box's dashboard: each is asked for once, and every card reads it here. */
@Injectable()
export class BoxFigures {
  private readonly clusterSynchronizer = inject(ClusterSynchronizer);
  private readonly summaryService = inject(SummaryService);
  private readonly translations = inject(Translations);
  /** The page stands for one box as long as it lives. */
  private readonly box = inject(BoxSyncService).value()!;
  private readonly objid = Number(this.box.objid);

  /** Right inside the box, the first of them and how many there are. */
  readonly contexts = contextList(() => this.objid, {
    order: 'datefirst',
    perPage: CONTEXTS_SHOWN,
    isPreview: true,
  });
  /** The name of a person, or of the organization that the box belongs to. */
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
    // There a box belongs to an organization, never to a person.
    return this.clusterSynchronizer.shortNameOf(cluster_id) === 'pallido'
      ? this.translations.get('MISC.NO_ORG')
      : this.summaryService.getPlaceOwner(this.objid);
  }
}
