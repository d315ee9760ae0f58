import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiPlayCircleOutline } from '@mdi/js';

import type { AudioRecord } from '../../../../contract/reports';
import { DIZURIZEV, appWith } from '../../../core/apps';
import { OpenAppIds } from '../../../core/open-app-ids';
import { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { FilterOption, VnFilter } from '../../../ui/filters/vn-filter';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { moods } from './moods';
import { recordingTime } from './recording-time';
import { RecordingFilters, VnFenwoService } from './vn-fenwo-service';
import { VnMood } from './vn-mood';

const PER_PAGE = 20;
/** Minimum ages to filter by. */
const AGES = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10'];

/** Table of voice recordings by children. A dialog plays a recording and displays its transcript. */
@Component({
  selector: 'vn-dizurizev',
  imports: [AboutPipe, TranslatePipe, VnColumn, VnEmpty, VnFilter, VnIcon, VnMood, VnTable],
  templateUrl: './vn-dizurizev.html',
  styleUrls: ['../../../ui/table/page.scss', './vn-dizurizev.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDizurizev {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly recordings = inject(VnFenwoService);
  private readonly appIds = inject(OpenAppIds);
  private readonly translations = inject(Translations);

  protected readonly list = new PagedList<AudioRecord>(
    (query) => this.recordings.getAudios(query, query.filters ?? {}),
    { by: 'audio_sentiment', order: 'desc', perPage: PER_PAGE },
  );
  protected readonly filters = computed<RecordingFilters>(() => this.list.choice().filters ?? {});
  private readonly all = computed<FilterOption>(() => ({ id: '', title: this.translations.get('MISC.ALL') }));
  protected readonly moods = computed<readonly FilterOption[]>(() => [
    this.all(),
    ...Object.entries(moods).map(([id, { name }]) => ({ id, title: this.translations.get(name) })),
  ]);
  protected readonly ages = computed<readonly FilterOption[]>(() => [
    this.all(),
    ...AGES.map((id) => ({ id, title: `>= ${id}` })),
  ]);
  protected readonly pageSizes = [PER_PAGE];
  protected readonly icons = { play: mdiPlayCircleOutline, voice: appWith(DIZURIZEV).icon };

  constructor() {
    void this.list.restart();
  }

  protected readonly uploadTime = ({ uploadDate }: AudioRecord) => recordingTime(uploadDate);

  protected choose(changes: RecordingFilters): void {
    void this.list.filterBy(changes);
  }

  protected play(row: AudioRecord): void {
    const load = () => import('./vn-fenwobear-param-dialog').then((m) => m.VnFenwobearParamDialog);
    void this.dialogBoxService.open(load, { row, appIds: this.appIds.copy() });
  }
}
