/*
 * Connects the profile fields of a seller with the image uploader: a picture is stored first, and
 * then its link goes into the fields. The wizard reads `isBusy` from outside to learn that a
 * picture is still being worked on.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, viewChild } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { PictureSrv } from '../../../stores/picture-srv';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { TakePicture, VnImageUploader } from '../../../ui/forms/vn-image-uploader';
import type { SellerFields } from '../seller-values';

/** Fields that introduce a seller to buyers: name, picture, website and description. */
@Component({
  selector: 'vn-seller-profile',
  imports: [TranslatePipe, VnControl, VnField, VnImageUploader],
  templateUrl: './vn-seller-profile.html',
  styleUrls: ['./steps.scss', './vn-seller-profile.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerProfile {
  private readonly pictureSrv = inject(PictureSrv);

  readonly fields = input.required<SellerFields>();

  /**
   * Required, so reading it before the view exists throws. `isBusy` depends on it and can be read
   * only after the first rendering.
   */
  private readonly uploader = viewChild.required(VnImageUploader);
  /** Whether the user is cropping a picture. */
  readonly isBusy = computed(() => this.uploader().file() !== undefined);

  /**
   * The link is set only once the upload has succeeded. If storing fails or is aborted with an
   * error, the former picture stays in the fields and the caller gets the rejection.
   */
  protected readonly store: TakePicture = async (picture, abortSignal, tell) => {
    const { link } = await this.pictureSrv.store('spProfile', picture, abortSignal, tell);
    this.fields().profile_picture.set(link);
  };
}
