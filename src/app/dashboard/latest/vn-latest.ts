import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Family } from '../../../contract/families';
import { appAddress } from '../../core/app-address';
import { GALLERY, PLANNER, RIDIRER, TASKS, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import type { Identified } from '../../core/merged';
import { OpenBox, mayWrite, rootBox } from '../../core/open-box';
import type { ListQuery, ListReply, PagedList } from '../../core/paged-list';
import { placeQuota } from '../../core/quota-status';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { ContentLists } from '../../stores/content-lists';
import { TaskSrv } from '../../stores/task-srv';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { ownName } from '../../ui/own-name';
import { VnSummaryRow } from '../vn-summary-row';
import { keepNext } from './next-events';
import { VnLatestEvent } from './vn-latest-event';
import { VnLatestFile } from './vn-latest-file';
import { VnLatestPicture } from './vn-latest-picture';
import { VnLatestTask } from './vn-latest-task';

/** Further names of the view, each for one row alone. */
const alone: Record<string, Family | undefined> = {
  'vn-vontrel-place-summary-tasks': 'task',
  'vn-vontrel-place-summary-ridirer-list': 'files',
  'vn-vontrel-place-summary-media-list': 'media',
  'vn-vontrel-place-summary-events-list': 'planner',
};

/** What came last to the open box and to all that lies below it. */
@Component({
  selector: `
    vn-latest, vn-vontrel-place-summary-tasks, vn-vontrel-place-summary-ridirer-list,
    vn-vontrel-place-summary-media-list, vn-vontrel-place-summary-events-list
  `,
  imports: [
    TranslatePipe,
    VnCardOf,
    VnLatestEvent,
    VnLatestFile,
    VnLatestPicture,
    VnLatestTask,
    VnSummaryRow,
  ],
  templateUrl: './vn-latest.html',
  styleUrl: './vn-latest.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLatest {
  private readonly broadcaster = inject(Broadcaster);
  private readonly contentLists = inject(ContentLists);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly taskSrv = inject(TaskSrv);
  private readonly only = alone[ownName()];

  readonly box = input<OpenBox>();

  protected readonly tasks = this.latest('task', (objid, query) => this.taskSrv.listTasks(objid, query));
  protected readonly files = this.latest('files', (objid, query) =>
    this.contentLists.listFiles(objid, query),
  );
  protected readonly media = this.latest('media', (objid, query) => this.contentLists.getMedia(objid, query));
  protected readonly events = this.latest('planner', (objid, query) =>
    this.contentLists.getNextEvents(objid, query),
  );

  protected readonly rows = computed(() => {
    const box = this.box() ?? this.openBox() ?? rootBox;
    const mayCreate = mayWrite(box);
    const mayUpload = mayCreate && !placeQuota(box).spaceQuotaExceeded;
    return (
      [
        {
          kind: 'task',
          app: appWith(TASKS),
          list: this.tasks,
          heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_TASKS',
          empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_TASKS',
          mayCreate,
        },
        {
          kind: 'file',
          app: appWith(RIDIRER),
          list: this.files,
          heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_RIDIRER',
          empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_RIDIRER',
          mayCreate: mayUpload,
        },
        {
          kind: 'picture',
          app: appWith(GALLERY),
          list: this.media,
          heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_MEDIA',
          empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_MEDIA',
          mayCreate: mayUpload,
        },
        {
          kind: 'event',
          app: appWith(PLANNER),
          list: this.events,
          heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_EVENTS',
          empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_EVENT',
          mayCreate,
        },
      ] as const
    ).flatMap(({ list, ...row }) =>
      list ? { ...row, list, address: appAddress(box.objid, row.app.uri) } : [],
    );
  });

  constructor() {
    if (this.events) {
      keepNext(this.events);
    }
  }

  protected create(appId: number): void {
    this.broadcaster.broadcast('APP_CREATE', { appId });
  }

  private latest<Row extends Identified>(
    family: Family,
    request: (objid: number, query: ListQuery) => Promise<ListReply<Row>>,
  ): PagedList<Row> | undefined {
    const isShown = !this.only || this.only === family;
    return isShown ? boxList(family, request, { perPage: 5, isPreview: true }) : undefined;
  }
}
