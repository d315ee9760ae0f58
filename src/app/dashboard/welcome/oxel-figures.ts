import { Injectable, inject } from '@angular/core';

import { Loading } from '../../core/loading';
import { SummaryService } from '../summary-service';

/** The figures of the user's own dashboard: each is asked for once, and every card reads it here. */
@Injectable()
export class OxelFigures {
  private readonly summaryService = inject(SummaryService);

  readonly oxels = new Loading<number>();

  constructor() {
    void this.oxels.ask(() => this.summaryService.getPlaceCount());
  }
}
