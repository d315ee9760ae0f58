import { Injectable, inject } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';

@Injectable({ providedIn: 'root' })
export class PlanSrv {
  private readonly httpHandler = inject(HttpHandler);

  requestPlans(cluster: string): Promise<Plan[]> {
    return this.httpHandler.get(path`cluster/${cluster}/plans`);
  }
}
