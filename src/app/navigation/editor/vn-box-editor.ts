import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';

import type { Cluster, Organization } from '../../../contract/tenant';
import { Appdatasynch } from '../../core/appdatasynch';
import { CONTEXTS, MY_OXELS, OXEL_DASHBOARD } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import type { CreateData } from '../../core/create-data';
import { sameId } from '../../core/ids';
import { Sending } from '../../core/sending';
import { LocalStorageSrv } from '../../session/local-storage-srv';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import type { BoxRow } from '../../stores/boxes-synchronizer';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnImageUploader } from '../../ui/forms/vn-image-uploader';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { ToasterService } from '../../ui/toaster-service';
import { BoxDraft, BoxWriting } from './box-writing';
import { asksForHome, isAcademyCluster, needsOrganization } from './oxel-home';
import { TemplateChoice } from './template-choice';
import { VnOxelHome } from './vn-oxel-home';

const LONGEST_NAME = 45;

const titles: Record<'academy' | 'place' | 'context', { create: TextKey; edit: TextKey }> = {
  academy: {
    create: 'INSIDE_PAGE.APP_MYPLACES.CREATE_PANEL.TITLE_KSR',
    edit: 'INSIDE_PAGE.APP_MYPLACES.MODIFY_PANEL.TITLE_KSR',
  },
  place: {
    create: 'INSIDE_PAGE.APP_MYPLACES.CREATE_PANEL.TITLE',
    edit: 'INSIDE_PAGE.APP_MYPLACES.MODIFY_PANEL.TITLE',
  },
  context: {
    create: 'INSIDE_PAGE.APP_CONTEXTS.CREATE_PANEL.TITLE',
    edit: 'INSIDE_PAGE.APP_CONTEXTS.MODIFY_PANEL.TITLE',
  },
};

/** Creates an Oxel or a context, or changes what an existing one is called and looks like. */
@Component({
  selector: 'vn-box-editor',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnImageUploader, VnOxelHome, VnSaveBar],
  providers: [BoxWriting],
  templateUrl: './vn-box-editor.html',
  styleUrl: './vn-box-editor.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxEditor implements OnInit {
  private readonly boxWriting = inject(BoxWriting);
  private readonly toasterService = inject(ToasterService);
  private readonly openApp = inject(Appdatasynch).value;
  private readonly openBox = inject(BoxSyncService).value;
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly presentCluster = this.localStorageSrv.cluster();
  private readonly presentOrganization = this.localStorageSrv.organization();

  readonly data = input<CreateData>();
  /** The one to change; none creates one. */
  readonly box = input<BoxRow>();
  readonly closed = output<unknown>();

  private readonly uploader = viewChild(VnImageUploader);
  private readonly nameControl = viewChild<ElementRef<HTMLInputElement>>('nameControl');

  private readonly parent = computed(() => this.data()?.parent ?? this.openBox()?.objid ?? '');
  protected readonly kind = computed(
    () => this.box()?.placetype ?? (this.parent() === '' ? 'place' : 'context'),
  );
  protected readonly isNewOxel = computed(() => !this.box() && this.kind() === 'place');
  protected readonly isAcademy = isAcademyCluster(this.presentCluster);
  protected readonly title = computed(
    () =>
      titles[this.kind() === 'place' && this.isAcademy ? 'academy' : this.kind()][
        this.box() ? 'edit' : 'create'
      ],
  );

  protected readonly asksForHome = computed(
    () => this.isNewOxel() && asksForHome(this.presentCluster, this.data()?.isForced),
  );
  protected readonly isAtHome = linkedSignal(() => this.asksForHome());
  protected readonly cluster = linkedSignal<Cluster | undefined>(() => this.presentCluster);
  protected readonly organization = linkedSignal<Organization | undefined>(() =>
    needsOrganization(this.cluster()) ? this.presentOrganization : undefined,
  );

  private readonly before = computed<BoxDraft>(() => {
    const { name = '', descr = '', image = '', icon = '' } = this.box() ?? {};
    return { name, descr, image, icon };
  });
  protected readonly name = signal('');
  protected readonly descr = signal('');
  protected readonly picture = signal({ link: '', icon: '' });
  private readonly draft = computed<BoxDraft>(() => {
    const { link: image, icon } = this.picture();
    return { name: this.name(), descr: this.descr(), image, icon };
  });
  protected readonly isChanged = computed(() => {
    const [before, draft] = [this.before(), this.draft()];
    return draft.name !== before.name || draft.descr !== before.descr || draft.image !== before.image;
  });
  protected readonly isNameTooLong = computed(() => [...this.name()].length > LONGEST_NAME);
  protected readonly fittingName = `.{0,${LONGEST_NAME}}`;

  protected readonly templates = new TemplateChoice(
    computed(() => (this.isNewOxel() ? this.cluster() : undefined)),
  );
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `box ${this.box()?.id ?? `in ${this.parent()}`}`,
    () => (this.isChanged() || this.uploader()?.file() ? this.draft() : undefined),
  );

  constructor() {
    // Not at the opening alone: it may follow the question where the Oxel belongs.
    effect(() => this.nameControl()?.nativeElement.focus());
  }

  ngOnInit(): void {
    const { name, descr, ...picture } = this.unsaved.giveBack() ?? this.before();
    this.name.set(name);
    this.descr.set(descr);
    this.picture.set({ link: picture.image, icon: picture.icon });
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    if (await this.saving.run(() => this.write())) {
      dialog.close();
    }
  }

  private async write(): Promise<void> {
    const draft = this.draft();
    const box = this.box();
    const parentid = this.parent();
    if (box) {
      await this.boxWriting.change(box, draft);
      return;
    }
    if (parentid === '') {
      await this.boxWriting.createOxel(draft, {
        cluster_id: this.cluster()!.id,
        organization_id: this.organization()?.id,
        template_id: Number(this.templates.chosen()) || undefined,
      });
    } else {
      await this.boxWriting.createContext(draft, {
        parentid,
        organization_id: this.presentOrganization?.id,
      });
    }
    if (!this.isListed(parentid)) {
      this.toasterService.done('MISC.SAVED', draft.name);
    }
  }

  /** Whether the page behind the dialog shows the new box by itself. The user's home is a list of Oxels. */
  private isListed(parentid: number | ''): boolean {
    const lists = parentid === '' ? [MY_OXELS, OXEL_DASHBOARD] : [CONTEXTS];
    const isList = lists.some((id) => id === this.openApp()?.app.id);
    return isList && sameId(this.openBox()?.objid, parentid);
  }
}
