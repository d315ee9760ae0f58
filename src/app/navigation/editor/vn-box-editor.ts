/*
 * Gathers the values of one box in a dialog and passes them to `BoxWriting`. If `box` is set, that
 * box is changed; otherwise a new one is created, and `parent` decides whether it is an Oxel or a
 * context. `Editing` calls back into this class for the writing, the extra values and the busy
 * state, and `home()` tells it where a new box belongs.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';

import type { Cluster, Organization } from '../../../contract/tenant';
import { BoxSyncService } from '../../core/box-sync-service';
import type { CreateData } from '../../core/create-data';
import { LocalStorageSrv } from '../../session/local-storage-srv';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import type { BoxRow } from '../../stores/boxes-synchronizer';
import { PictureSrv } from '../../stores/picture-srv';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnField } from '../../ui/forms/vn-field';
import { TakePicture, VnImageUploader } from '../../ui/forms/vn-image-uploader';
import { VnLoading } from '../../ui/vn-loading';
import { BoxDraft, BoxWriting, boxLabels, valuesOf } from './box-writing';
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

/** Dialog that creates an Oxel or a context, or changes the name, description and picture of an existing one. */
@Component({
  selector: 'vn-box-editor',
  imports: [TranslatePipe, VnControl, VnDialog, VnEditing, VnField, VnImageUploader, VnLoading, VnOxelHome],
  templateUrl: './vn-box-editor.html',
  styleUrl: './vn-box-editor.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxEditor {
  private readonly boxWriting = inject(BoxWriting);
  private readonly pictureSrv = inject(PictureSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly localStorageSrv = inject(LocalStorageSrv);
  /**
   * Read once when the dialog is created, so the title, the question about the home and the
   * defaults below rest on the same cluster for the dialog's whole life.
   */
  private readonly presentCluster = this.localStorageSrv.cluster();
  private readonly presentOrganization = this.localStorageSrv.organization();

  readonly data = input<CreateData>();
  /** The box to change, or `undefined` to create one. */
  readonly box = input<BoxRow>();
  readonly closed = output<unknown>();

  private readonly uploader = viewChild(VnImageUploader);
  private readonly nameControl = viewChild.required<ElementRef<HTMLInputElement>>('nameControl');

  /**
   * A parent passed in `data` wins over the open box: with parent 101 in `data` and box 7 open,
   * the new context goes into 101.
   */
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
  /**
   * Starts as the answer to `asksForHome` and can be overwritten later. It falls back to that
   * answer whenever the answer changes.
   */
  protected readonly isAtHome = linkedSignal(() => this.asksForHome());
  /**
   * The computation reads no signal, so nothing resets the cluster after another one was chosen.
   */
  protected readonly cluster = linkedSignal<Cluster | undefined>(() => this.presentCluster);
  /**
   * Computed anew whenever the cluster changes, so a choice made for one cluster isn't carried
   * over to the next.
   */
  protected readonly organization = linkedSignal<Organization | undefined>(() =>
    needsOrganization(this.cluster()) ? this.presentOrganization : undefined,
  );

  protected readonly editing = new Editing<BoxDraft, BoxRow | undefined>({
    // Box 12 gets the key `box 12`, and a new box in 7 gets `box in 7`, so new boxes with
    // different parents have different keys.
    key: (box) => `box ${box?.id ?? `in ${this.parent()}`}`,
    record: this.box,
    values: valuesOf,
    name: ({ name }) => name,
    labels: boxLabels,
    find: (box) => this.boxWriting.find(box),
    isGone: (box) => this.boxWriting.isGone(box),
    change: (before, after, box) => this.boxWriting.change(box, before, after),
    create: () => this.boxWriting.creation(),
    extraValues: () => (this.box() ? {} : { home: this.home() }),
    // Busy while the uploader holds a file. Without an uploader in the view, this is false.
    isBusy: () => this.uploader()?.file() !== undefined,
  });
  /**
   * Spreading counts code points, not UTF-16 units: an emoji such as 😀 counts as 1, although its
   * `length` is 2. A name of 45 fits, one of 46 is too long.
   */
  protected readonly isNameTooLong = computed(() => [...this.editing.values().name].length > LONGEST_NAME);
  protected readonly fittingName = `.{0,${LONGEST_NAME}}`;

  protected readonly templates = new TemplateChoice(
    computed(() => (this.isNewOxel() ? this.cluster() : undefined)),
  );
  /**
   * Writes the link and the icon together, and only after the picture is stored. If storing fails,
   * the draft keeps its former picture.
   */
  protected readonly store: TakePicture = async (picture, abortSignal, tell) => {
    const { link, icon } = await this.pictureSrv.store('userOxel', picture, abortSignal, tell);
    this.editing.write({ image: link, icon });
  };

  constructor() {
    // Focus the name field here. `autofocus` works only when the dialog opens, but this field may appear later, after
    // the user has chosen where the Oxel belongs.
    afterRenderEffect(() => {
      // Check this before reading the control, since `viewChild.required` throws while the field
      // isn't in the view. Reading the signal also makes the effect run again when it changes.
      if (!this.isAtHome()) {
        this.nameControl().nativeElement.focus();
      }
    });
  }

  /**
   * A box with a parent takes the present organization and needs no cluster or template. Without a
   * parent, a cluster must be set by the time this runs. A template choice of "12" becomes 12,
   * while 0 or text that is no number becomes `undefined`.
   */
  private home(): BoxDraft['home'] {
    const parentid = this.parent();
    return parentid === ''
      ? {
          cluster_id: this.cluster()!.id,
          organization_id: this.organization()?.id,
          template_id: Number(this.templates.chosen()) || undefined,
        }
      : { parentid, organization_id: this.presentOrganization?.id };
  }
}
