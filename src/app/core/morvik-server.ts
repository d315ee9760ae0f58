import { Injectable, inject } from '@angular/core';

import { Server } from '../session/server';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { BoxSyncService } from './box-sync-service';
import { WidgetMetadataService } from './widget-metadata-service';

/** Its token is good for all Morvik apps of a box. */
const MORVIK_JOBS = 17;

/** The machines' own server, which answers the Morvik apps. */
@Injectable({ providedIn: 'root' })
export class MorvikServer extends Server {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  protected readonly address = inject(ENVIRONMENT_GLOBALS).MORVIK.url;

  protected headers(): Record<string, string> {
    const extraApps = this.openBox()?.extra_apps ?? [];
    const token = this.widgetMetadataService.getExtraToken(extraApps, MORVIK_JOBS) ?? '';
    return { Authorization: `Bearer ${token}` };
  }
}
