/*
 * Holds the input for a report attachment in signals and turns it into the fields of a message. On
 * creation it takes over the values of a draft and then requests the connected apps. The chosen id
 * counts only once it matches one of the loaded apps.
 */
import { computed, inject, signal } from '@angular/core';

import type { ReportApp } from '../../../../contract/files';
import { sameId } from '../../../core/ids';
import { addressIn } from '../../../core/link-address';
import { Loading } from '../../../core/loading';
import { HttpHandler } from '../../../session/http-handler';
import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import { idIn, leadsToReport } from './report-address';
import { VnPowerbi } from './vn-powerbi';

/**
 * A business report: its URL, and the external source that contains it. `apps` are the sources that the user has
 * connected.
 */
export class Report implements Attachment {
  readonly editor = VnPowerbi;
  readonly extracontent = 'files';
  readonly apps = new Loading<ReportApp[]>();
  readonly appId = signal('');
  readonly link = signal('');
  readonly name = signal('');

  private readonly httpHandler = inject(HttpHandler);
  /**
   * Undefined while the apps are loading, and also if the chosen one isn't offered. Either keeps
   * the report incomplete.
   */
  private readonly app = computed(() => this.apps.answer()?.find(({ id }) => sameId(id, this.appId())));

  constructor(kept?: Extradata) {
    // `extradata` stores `false` if no app is chosen. `||` turns that into an empty id, whereas
    // `??` would lead to the text "false".
    this.appId.set(String(kept?.['pbi_client_local_id'] || ''));
    this.link.set(String(kept?.['link'] ?? ''));
    this.name.set(String(kept?.['filename'] ?? ''));
    void this.apps.ask(() => this.getAppList());
  }

  isComplete(): boolean {
    return this.app() !== undefined && leadsToReport(this.link()) && this.name() !== '';
  }

  isEmpty(): boolean {
    // The app doesn't count, since `getAppList` may have selected it without the user.
    return !this.link() && !this.name();
  }

  extradata(): Extradata {
    const typed = this.link().trim();
    // If the input contains spaces, the URL was copied together with other text. Extract the URL.
    const link = /\s/.test(typed) ? addressIn(typed) : typed;
    return {
      type: 'power-bi',
      content: this.extracontent,
      link,
      title: this.name(),
      filename: this.name(),
      pbi_client_local_id: this.appId() || false,
      pbi_client_id: this.app()?.value ?? false,
      pbi_group_id: idIn(link, 'group'),
      pbi_report_id: idIn(link, 'report'),
    };
  }

  private async getAppList(): Promise<ReportApp[]> {
    const { apps } = await this.httpHandler.get<{ apps?: ReportApp[] }>('message/my/pbi-apps');
    // A single app leaves nothing to choose, so it is selected, even in place of a different id
    // from a draft.
    if (apps?.length === 1) {
      this.appId.set(String(apps[0].id));
    }
    return apps ?? [];
  }
}
