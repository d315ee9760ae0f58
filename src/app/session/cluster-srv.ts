/*
 * Fetches brands over HTTP and, separately from that, keeps the short name of the default one in
 * local storage, where `Auth` writes it at sign-in.
 */
import { Injectable, inject } from '@angular/core';

import type { Cluster } from '../../contract/tenant';
import { HttpHandler } from './http-handler';
import { path } from './path';
import { withDefaults } from './with-defaults';

export const DEFAULT_CLUSTER = 'vontrel';

/**
 * `Auth` doesn't keep this key when it clears a session, so the default is then `DEFAULT_CLUSTER`
 * until the next sign-in.
 */
const STORED_DEFAULT = 'defaultCluster';

/** Requests for brands, which the service calls clusters, and the brand that this browser shows before the login. */
@Injectable({ providedIn: 'root' })
export class ClusterSrv {
  private readonly httpHandler = inject(HttpHandler);

  requestClusterInfo(shortname: string): Promise<Cluster> {
    return this.httpHandler.get(path`cluster/${shortname}`);
  }

  requestClusterList(): Promise<Cluster[]> {
    return withDefaults(this.httpHandler.get('clusters'), []);
  }

  getDefaultCluster(): string {
    return localStorage.getItem(STORED_DEFAULT) || DEFAULT_CLUSTER;
  }

  setDefaultCluster(shortname: string): void {
    localStorage.setItem(STORED_DEFAULT, shortname);
  }
}
