import { Injectable, inject } from '@angular/core';

import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

/** What the dashboards alone ask for. */
@Injectable({ providedIn: 'root' })
export class SummaryService {
  private readonly httpHandler = inject(HttpHandler);

  /** How many Oxels the user belongs to. */
  async getPlaceCount(): Promise<number> {
    return (await this.httpHandler.get<{ total: number }>('summary/places-count')).total;
  }

  /** The name of whom a box belongs to. */
  async getPlaceOwner(id: number): Promise<string> {
    return (await this.httpHandler.get<{ owner: string }>(path`context/${id}/summary/place-owner`)).owner;
  }
}
