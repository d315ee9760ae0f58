import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';

import type { RilvanoRecord } from '../../../../contract/machines';
import { RILVANO, appWith } from '../../../core/apps';
import { serviceDay } from '../../../core/dates';
import { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnTabs } from '../../../ui/vn-tabs';
import { RilvanoList, RilvanoListService, RilvanoRow } from './rilvano-list-service';

type Field = keyof RilvanoRecord;

const alarm: readonly Field[] = [
  'NR_RECORD',
  'MACCHINA',
  'COD_ALLARME',
  'DESCRIZIONE',
  'DATA_INIZIO',
  'DATA_FINE',
];
const stop: readonly Field[] = [
  'COD_FERMO',
  'DATA_FINE',
  'DATA_INIZIO',
  'MACCHINA',
  'MATRICOLA',
  'NR_RECORD',
  'TEMPO_FER',
];

/**
 * A narrow table shows the machine in the first line of each row, and the record number in the last one. All other
 * fields are between them.
 */
const columnRoles: Partial<Record<Field, 'id' | 'name'>> = { NR_RECORD: 'id', MACCHINA: 'name' };

/** What a production line reports today: production, alarms and stops. */
@Component({
  selector: 'vn-rilvano',
  imports: [TranslatePipe, VnColumn, VnEmpty, VnTable, VnTabs],
  templateUrl: './vn-rilvano.html',
  styleUrl: '../../../ui/table/tab.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRilvano {
  private readonly rilvanoListService = inject(RilvanoListService);
  private readonly translations = inject(Translations);
  /** Doesn't change at midnight: all pages of a list must show the same day. */
  private readonly today = serviceDay();

  protected readonly app = appWith(RILVANO);
  protected readonly looks = columnRoles;
  private readonly lists = [
    this.tab('production', 'RILVANO.PRODUCTION', alarm),
    this.tab('alarm', 'RILVANO.ALARMS', alarm),
    this.tab('stop', 'RILVANO.STOPS', stop),
  ];
  protected readonly tabs = computed(() =>
    this.lists.map((tab) => ({ ...tab, name: this.translations.get(tab.title) })),
  );
  private readonly chosen = signal<RilvanoList>('production');
  protected readonly shown = computed(() => this.tabs().find(({ id }) => id === this.chosen())!);

  constructor() {
    void this.lists[0].list.restart();
  }

  protected open({ id, list }: { id: RilvanoList; list: PagedList<RilvanoRow> }): void {
    this.chosen.set(id);
    void list.restart();
  }

  /** Each tab has a list of its own, so that a late response never appears on another tab. */
  private tab(id: RilvanoList, title: TextKey, fields: readonly Field[]) {
    const list = new PagedList<RilvanoRow>(
      (query) => this.rilvanoListService.getNodeDetail(id, query, this.today),
      { by: 'NR_RECORD', order: 'asc', perPage: 20 },
    );
    return { id, title, fields, list };
  }
}
