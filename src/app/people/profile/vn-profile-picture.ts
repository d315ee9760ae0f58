import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  linkedSignal,
  output,
} from '@angular/core';

import { Sending } from '../../core/sending';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnImageUploader } from '../../ui/forms/vn-image-uploader';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { ToasterService } from '../../ui/toaster-service';
import { ProfileService } from './profile-service';

/** Another picture for the signed-in user. */
@Component({
  selector: 'vn-profile-picture',
  imports: [TranslatePipe, VnDialog, VnImageUploader, VnSaveBar],
  template: `
    <vn-dialog
      #dialog
      closable
      wide
      [heading]="'PHRASE.LABEL_19' | translate"
      [mayDismiss]="unsaved.mayDismiss"
      [taken]="unsaved.keep"
      (closed)="closed.emit($event)"
    >
      <form (submit)="$event.preventDefault(); save(dialog)">
        <vn-image-uploader
          #uploader
          use="userProfile"
          [class.alone]="uploader.file()"
          [image]="picture()"
          (uploaded)="picture.set($event.link)"
        />
        @if (!uploader.file()) {
          <vn-save-bar [disabled]="!changes()" [sending]="saving" (cancelled)="dialog.close()" />
        }
      </form>
    </vn-dialog>
  `,
  styles: `
    form {
      display: grid;
      gap: 1rem;
    }

    vn-image-uploader:not(.alone) {
      --vn-picture-size: 12rem;

      justify-self: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProfilePicture implements OnInit {
  private readonly auth = inject(Auth);
  private readonly profileService = inject(ProfileService);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly closed = output<unknown>();

  private readonly present = computed(() => this.auth.user()?.image ?? '');
  protected readonly picture = linkedSignal(() => this.present());
  protected readonly changes = computed(() =>
    this.picture() === this.present() ? undefined : { picture: this.picture() },
  );
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(() => 'profile picture', this.changes);

  ngOnInit(): void {
    this.picture.set(this.unsaved.giveBack()?.picture ?? this.present());
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const user = this.auth.user();
    const isSaved = await this.saving.run(async () => {
      const image = await this.profileService.savePicture(user!.uid, this.picture());
      this.auth.changePicture(user!.id, image);
    });
    if (isSaved) {
      this.toasterService.done('MISC.SAVED', this.translations.get('PHRASE.LABEL_19'));
      dialog.close();
    }
  }
}
