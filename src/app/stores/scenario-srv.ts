import { Injectable, inject } from '@angular/core';

import type { BoxAncestor } from '../../contract/records';
import type { BoxDetails } from '../core/open-box';
import { HttpHandler } from '../session/http-handler';

/** Contexts, and where a box stands in the tree. */
@Injectable({ providedIn: 'root' })
export class ScenarioSrv {
  private readonly httpHandler = inject(HttpHandler);

  getDetails(objid: number | string): Promise<BoxDetails> {
    return this.httpHandler.post('context/update', { action: 'get-objdetails', objid });
  }

  /** The way from the Oxel down to the box itself. */
  getObjRoots(objid: number | string): Promise<BoxAncestor[]> {
    return this.httpHandler.post('context/update', { action: 'get-objroot', objid });
  }
}
