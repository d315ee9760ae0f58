import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

import type { OxelBio } from '../../../contract/people';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnField } from '../../ui/forms/vn-field';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { VnLoading } from '../../ui/vn-loading';
import { BioSrv, bioLabels } from './bio-srv';

/** Recommended maximum number of characters in a bio. The form marks a longer one, but saves it as well. */
const LONGEST = 2000;

/** Dialog that edits the title and the bio of a person in one Oxel. */
@Component({
  selector: 'vn-edit-bio',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnDeleteQuestion, VnDialog, VnEditing, VnField, VnLoading],
  templateUrl: './vn-edit-bio.html',
  styleUrl: './vn-edit-bio.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditBio implements OnInit {
  private readonly bioSrv = inject(BioSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly box = inject(BoxSyncService).value;
  private readonly user = inject(Auth).user;

  /** The person whose bio is edited. */
  readonly uid = input.required<string>();
  /** Their name, which the dialog shows unless it is the user's own bio. */
  readonly name = input<string>();
  /** Id of any box in the Oxel. */
  readonly contextId = input.required<number>();
  /**
   * Called with the person's new title after saving, and with `''` after deleting, even if the dialog was closed
   * meanwhile.
   */
  readonly tell = input<(title: string) => void>();
  readonly closed = output<unknown>();

  protected readonly record = new Loading<{ bio: OxelBio | false }>();
  protected readonly isNew = computed(() => this.record.answer()?.bio === false);
  protected readonly editing = new Editing<OxelBio>({
    key: () => `bio ${this.contextId()} ${this.uid()}`,
    record: () => valuesOf(this.record.answer()?.bio),
    values: (values) => values,
    name: ({ user_oxel_title }) => user_oxel_title.trim(),
    labels: bioLabels,
    change: async (before, after) => {
      const values = { ...after, user_oxel_title: after.user_oxel_title.trim() };
      const saved = await this.bioSrv.saveOxelBio(this.contextId(), this.uid(), before, values);
      this.tell()?.(saved.user_oxel_title);
    },
  });

  protected readonly isOwn = computed(() => this.uid() === this.user()?.uid);
  /** Whose bio it is, and in which Oxel. */
  protected readonly about = computed(() => {
    const box = this.box();
    const oxel = box && [box.objid, box.realPlaceId].includes(this.contextId()) ? box.place_name : '';
    return [!this.isOwn() && this.name(), oxel].filter(Boolean).join(', ');
  });
  protected readonly isAsked = signal(false);
  protected readonly deleting = backgroundSending(() => this.editing.before().user_oxel_title, {
    succeeded: () => this.toasterService.done('MISC.DELETED', this.editing.before().user_oxel_title),
  });
  protected readonly longest = LONGEST;

  ngOnInit(): void {
    void this.record.ask(async () => ({ bio: await this.bioSrv.getOxelBio(this.contextId(), this.uid()) }));
  }

  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    const remove = () =>
      this.bioSrv.deleteOxelBio(this.contextId(), this.uid(), this.editing.before(), () => this.tell()?.(''));
    if (await this.deleting.run(remove)) {
      dialog.close();
    }
  }
}

const valuesOf = (record: OxelBio | false | undefined): OxelBio => ({
  user_oxel_title: (record && record.user_oxel_title) || '',
  bio: (record && record.bio) || '',
});
