import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';

import type { ImportResult, ImportedInvitation } from '../../../contract/invitations';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { BackgroundSaving } from '../../ui/dialogs/background-saving';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { focusBeside } from '../../ui/focus-beside';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { HeldList } from '../../ui/table/held-list';
import { numbered } from '../../ui/table/numbered';
import { VnColumn } from '../../ui/table/vn-column';
import { VnTable } from '../../ui/table/vn-table';
import { VnLoading } from '../../ui/vn-loading';
import { VnTabs } from '../../ui/vn-tabs';
import { InvitationSrv } from './invitation-srv';

/** The invitations in a file, or the results of sending them. */
interface Sheet<Row> {
  readonly file: string;
  readonly rows: readonly Row[];
}

/**
 * Dialog that sends the invitations in a file, and shows the results of earlier files. The files are stored at the
 * service, and the user types their names.
 */
@Component({
  selector: 'vn-import-invitations',
  imports: [
    TranslatePipe,
    VnColumn,
    VnControl,
    VnDialog,
    VnField,
    VnForm,
    VnLoading,
    VnSaveBar,
    VnTable,
    VnTabs,
  ],
  templateUrl: './vn-import-invitations.html',
  styleUrl: './vn-import-invitations.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnImportInvitations {
  private readonly invitationSrv = inject(InvitationSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly translations = inject(Translations);

  readonly closed = output<unknown>();

  protected readonly tabs = [
    { id: 'import', name: this.translations.get('INSIDE_PAGE.APP_PEOPLE.CREATE_PANEL.INVITE_BTN') },
    { id: 'results', name: this.translations.get('MISC.IMPORT_RESULTS') },
  ];
  protected readonly tab = signal(this.tabs[0]);
  protected readonly file = signal('');
  protected readonly found = new Loading<Sheet<ImportedInvitation>>();
  protected readonly invitations = new HeldList(this.found, () => numbered(this.found.answer()?.rows));
  protected readonly earlierFile = signal('');
  protected readonly results = new Loading<Sheet<ImportResult>>();
  protected readonly outcomes = new HeldList(this.results, () => numbered(this.results.answer()?.rows));
  protected readonly written = new BackgroundSaving<{ file: string }>({
    form: () => 'file of invitations',
    // `undefined` lets the dialog close without a confirmation: the only input is the name of a file, which is quickly
    // typed again.
    values: () => undefined,
    name: ({ file }) => file,
    deed: 'MISC.IMPORTED',
  });

  constructor() {
    const { values } = this.written.giveBack() ?? {};
    if (values) {
      this.file.set(values.file);
      this.read();
    }
  }

  protected read(): void {
    const file = this.file().trim();
    this.written.sending.forgive();
    void this.found.ask(async () => ({ file, rows: await this.invitationSrv.readFile(file) }));
  }

  protected showResults(): void {
    const file = this.earlierFile().trim();
    void this.results.ask(async () => ({ file, rows: await this.invitationSrv.getResults(file) }));
  }

  /** Sends the invitations and shows the result of each, since some may have failed. */
  protected async invite({ file, rows }: Sheet<ImportedInvitation>): Promise<void> {
    const restoreFocus = focusBeside();
    const send = async () => {
      await this.invitationSrv.sendFile(file, rows);
      this.peopleSynchronizer.broadcast('invitationsChanged');
    };
    if (await this.written.run(send, { file })) {
      this.found.clear();
      this.file.set('');
      this.earlierFile.set(file);
      this.tab.set(this.tabs[1]);
      this.showResults();
      await restoreFocus();
    }
  }
}
