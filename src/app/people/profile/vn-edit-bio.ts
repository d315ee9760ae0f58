import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';

import type { OxelBio } from '../../../contract/people';
import { changesIn } from '../../core/beside-others';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { lastingSending } from '../../ui/dialogs/lasting-sending';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl, hasWords } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { VnLoading } from '../../ui/vn-loading';
import { BioSrv } from './bio-srv';

/** Told to the writer. A longer one is saved all the same. */
const LONGEST = 2000;

/** How people present themselves in one Oxel. */
@Component({
  selector: 'vn-edit-bio',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDeleteQuestion,
    VnDialog,
    VnField,
    VnForm,
    VnLoading,
    VnSaveBar,
  ],
  templateUrl: './vn-edit-bio.html',
  styleUrl: './vn-edit-bio.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditBio implements OnInit {
  private readonly bioSrv = inject(BioSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly box = inject(BoxSyncService).value;

  /** The person's. */
  readonly uid = input.required<string>();
  /** Any box of the Oxel. */
  readonly contextId = input.required<number>();
  /** The title as it was saved, '' when the bio was deleted. */
  readonly closed = output<{ title: string } | undefined>();

  protected readonly record = new Loading<{ bio: OxelBio | false }>();
  protected readonly isNew = computed(() => this.record.answer()?.bio === false);
  /** Written before the session ran out. */
  private readonly taken = signal<OxelBio | undefined>(undefined);
  private readonly found = computed(() => wordsOf(this.record.answer()?.bio));
  /** What was found, or saved last. */
  private readonly before = linkedSignal(() => this.found());
  protected readonly title = linkedSignal(() => (this.taken() ?? this.found()).user_oxel_title);
  protected readonly bio = linkedSignal(() => (this.taken() ?? this.found()).bio);
  private readonly words = computed(() => ({ user_oxel_title: this.title(), bio: this.bio() }));
  protected readonly changes = computed(() =>
    changesIn(this.before(), this.words()) ? this.words() : undefined,
  );

  protected readonly oxelName = computed(() => {
    const box = this.box();
    const isHere = [box?.objid, box?.realPlaceId].some((id) => sameId(id, this.contextId()));
    return box && isHere ? box.place_name : '';
  });
  protected readonly isAsked = signal(false);
  protected saved?: { title: string };
  protected readonly saving = new Sending();
  protected readonly deleting = lastingSending(() => this.before().user_oxel_title);
  protected readonly unsaved = new UnsavedWords(() => `bio ${this.contextId()} ${this.uid()}`, this.changes);
  protected readonly hasWords = hasWords;
  protected readonly longest = LONGEST;

  ngOnInit(): void {
    this.taken.set(this.unsaved.giveBack());
    void this.record.ask(async () => ({ bio: await this.bioSrv.getOxelBio(this.contextId(), this.uid()) }));
  }

  protected async save(dialog: VnDialog<{ title: string }>): Promise<void> {
    const words = this.words();
    const settled = { ...words, user_oxel_title: words.user_oxel_title.trim() };
    const isSaved = await this.saving.run(async () => {
      const saved = await this.bioSrv.saveOxelBio(this.contextId(), this.uid(), this.before(), settled);
      this.saved = { title: saved.user_oxel_title };
    });
    if (isSaved) {
      this.before.set(words);
      this.toasterService.done('MISC.SAVED', settled.user_oxel_title);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.changes()) {
        dialog.close();
      }
    }
  }

  protected async delete(dialog: VnDialog<{ title: string }>): Promise<void> {
    if (await this.deleting.run(() => this.bioSrv.deleteOxelBio(this.contextId(), this.uid()))) {
      this.toasterService.done('MISC.DELETED', this.before().user_oxel_title);
      dialog.close({ title: '' });
    }
  }
}

const wordsOf = (record: OxelBio | false | undefined): OxelBio => ({
  user_oxel_title: (record && record.user_oxel_title) || '',
  bio: (record && record.bio) || '',
});
