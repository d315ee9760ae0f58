import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { contextList } from '../../stores/context-list';
import { SummaryService } from '../summary-service';

const CONTEXTS_SHOWN = 5;

/** The figures of a box's dashboard: each is asked for once, and every card reads it here. */
@Injectable()
export class BoxFigures {
  private readonly summaryService = inject(SummaryService);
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
    void this.owner.ask(
      async () => this.box.organization_title || this.summaryService.getPlaceOwner(this.objid),
    );
  }
}
