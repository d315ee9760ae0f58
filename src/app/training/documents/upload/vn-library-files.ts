/*
 * Loads the files of one box when the component starts and lets the user search them by name. The
 * search text lives in the `HeldList`: `find` puts it there, `text` reads it back, and `found`
 * filters the loaded files by it. A file can be opened for a look before it is chosen.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { DocItem } from '../../../../contract/files';
import { Loading } from '../../../core/loading';
import { path } from '../../../session/path';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { ContentLists } from '../../../stores/content-lists';
import { kindNamed } from '../../../ui/attachments/file-kinds';
import { ProtectedFiles } from '../../../ui/attachments/protected-files';
import { VnFileName } from '../../../ui/attachments/vn-file-name';
import { VnNothingFound } from '../../../ui/lists/vn-nothing-found';
import { VnMoment } from '../../../ui/message/vn-moment';
import { VnSearchField } from '../../../ui/search/vn-search-field';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnIcon } from '../../../ui/vn-icon';

/** Lists the files that a box already has, to choose one. */
@Component({
  selector: 'vn-library-files',
  imports: [TranslatePipe, VnColumn, VnFileName, VnIcon, VnMoment, VnNothingFound, VnSearchField, VnTable],
  templateUrl: './vn-library-files.html',
  styleUrl: './vn-library-files.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLibraryFiles implements OnInit {
  private readonly contentLists = inject(ContentLists);
  private readonly protectedFiles = inject(ProtectedFiles);

  readonly box = input.required<number>();
  readonly chosen = output<DocItem>();

  protected readonly field = viewChild(VnSearchField);

  private readonly loading = new Loading<readonly DocItem[]>();
  /**
   * `found` reads `text`, which reads `files`, which in turn is given `found`. This works because
   * a computed signal runs only when it is read, so nothing may read `found` before all fields are
   * set.
   */
  private readonly found = computed((): readonly DocItem[] => {
    // Each word must occur somewhere in the name, in any order: "2024 plan" finds
    // "Floorplan_2024.pdf". A blank search gives one empty word, which every name includes, so all
    // files stay.
    const words = this.text().trim().toLowerCase().split(/\s+/);
    return (this.loading.answer() ?? []).filter(({ filename }) => {
      const name = filename.toLowerCase();
      return words.every((word) => name.includes(word));
    });
  });
  protected readonly files = new HeldList(this.loading, this.found, { perPage: 10 });
  protected readonly text = computed(() => this.files.choice().search);
  /**
   * Looks at the files before the search, so a search without hits doesn't count as a box without
   * files. It is also false until the files have arrived.
   */
  protected readonly hasFiles = computed(() => (this.loading.answer()?.length ?? 0) > 0);

  protected readonly iconOf = (filename: string) => kindNamed(filename);

  /**
   * The required input `box` can be read from here on, but not in a field initializer. The files
   * are requested just once; a later change of `box` doesn't load them again.
   */
  ngOnInit(): void {
    // Offer only uploaded files, not links, reports or files in other storage services.
    void this.loading.ask(async () =>
      (await this.contentLists.getFiles(this.box())).filter(({ type }) => type === 'internal'),
    );
  }

  protected find(search: string): void {
    this.files.restart({ search });
  }

  protected view({ id, filename }: DocItem): void {
    void this.protectedFiles.onFileDownload(path`file/id/${id}`, { title: '', filename });
  }
}
