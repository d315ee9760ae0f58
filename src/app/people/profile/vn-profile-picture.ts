/*
 * Uploads a new profile picture and stores it for the signed-in user. The uploader passes the
 * chosen file to `store`, which uploads it and writes the resulting link into `editing`. Saving is
 * a separate step: the `change` callback compares that link with the picture on the server, sends
 * the result and then updates the session.
 */
import { ChangeDetectionStrategy, Component, inject, output, viewChild } from '@angular/core';

import { mergeChanges } from '../../core/merge-changes';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PictureSrv } from '../../stores/picture-srv';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { TakePicture, VnImageUploader } from '../../ui/forms/vn-image-uploader';
import { ProfileService } from './profile-service';

/** Dialog in which users change their own profile picture. */
@Component({
  selector: 'vn-profile-picture',
  imports: [TranslatePipe, VnDialog, VnEditing, VnImageUploader],
  template: `
    <vn-dialog closable wide [heading]="'PHRASE.LABEL_19' | translate" (closed)="closed.emit($event)">
      <form [vnEditing]="editing">
        <vn-image-uploader large round [image]="editing.values().image" [take]="store" />
      </form>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProfilePicture {
  private readonly auth = inject(Auth);
  private readonly pictureSrv = inject(PictureSrv);
  private readonly profileService = inject(ProfileService);
  private readonly translations = inject(Translations);
  private readonly uploader = viewChild(VnImageUploader);

  readonly closed = output<unknown>();

  protected readonly editing = new Editing({
    key: () => 'profile picture',
    record: () => ({ image: this.auth.user()?.image ?? '' }),
    values: (picture) => picture,
    name: () => this.translations.get('PHRASE.LABEL_19'),
    labels: { image: { label: 'PHRASE.LABEL_19', isPicture: true } },
    find: () => this.find(),
    // Passes three states to the merge: the picture at the start, the edited one and the one
    // stored now. The session is updated last, so if loading or saving fails, it keeps the old
    // picture.
    change: async (before, after) => {
      const { uid } = this.auth.user()!;
      const { image } = mergeChanges(before, after, await this.find());
      this.auth.changePicture(await this.profileService.savePicture(uid, image));
    },
    // Counts as busy while the uploader holds a file. Before the view exists there is no uploader,
    // which counts as not busy.
    isBusy: () => this.uploader()?.file() !== undefined,
  });
  /**
   * An arrow function, because the template hands it over as a value and it still needs `this`.
   */
  protected readonly store: TakePicture = async (picture, abortSignal, tell) => {
    const { link } = await this.pictureSrv.store('userProfile', picture, abortSignal, tell);
    this.editing.write({ image: link });
  };

  /** Loads the current picture, which the user may have changed on another device. */
  private async find(): Promise<{ image: string }> {
    const { image } = await this.profileService.getPerson(this.auth.user()!.uid);
    return { image };
  }
}
