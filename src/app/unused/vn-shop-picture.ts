import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import type { TextKey } from '../startup/translations';
import { PictureSrv, PictureUse } from '../stores/picture-srv';
import { ProtectedInput } from '../ui/dialogs/protected-input';
import { VnDialog } from '../ui/dialogs/vn-dialog';
import { VnUnsaved } from '../ui/dialogs/vn-unsaved';
import { TakePicture, VnImageUploader } from '../ui/forms/vn-image-uploader';

type Size = readonly [width: number, height: number];

interface ShopPicture {
  readonly heading: TextKey;
  readonly use: PictureUse;
  /** Width and height in pixels, if the pages of the shop expect a fixed size. */
  readonly size?: Size;
}

const pictures = {
  course: { heading: 'PICTURE.OF_COURSE', use: 'courseImage' },
  sellerCover: { heading: 'PICTURE.COVER', use: 'producerProfile', size: [750, 493] },
  seller: { heading: 'PHRASE.LABEL_18', use: 'producerProfile', size: [500, 500] },
} satisfies Record<string, ShopPicture>;

/**
 * Dialog that uploads a new picture for a course or seller, and closes with its URL. The caller has to save this URL in
 * the course or seller.
 */
@Component({
  selector: 'vn-shop-picture',
  imports: [TranslatePipe, VnDialog, VnImageUploader, VnUnsaved],
  template: `
    <vn-dialog closable wide [heading]="picture().heading | translate" (closed)="closed.emit($event)">
      <vn-image-uploader large [proportion]="proportion()" [take]="store" [vnUnsaved]="unsaved" />
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnShopPicture {
  private readonly pictureSrv = inject(PictureSrv);
  private readonly dialog = viewChild.required<VnDialog<string>>(VnDialog);
  private readonly uploader = viewChild(VnImageUploader);

  readonly of = input.required<keyof typeof pictures>();
  /** Id of the course or seller. */
  readonly id = input.required<number>();
  readonly closed = output<string | undefined>();

  protected readonly picture = computed<ShopPicture>(() => pictures[this.of()]);
  protected readonly proportion = computed(() => {
    const [width, height] = this.picture().size ?? [1, 1];
    return width / height;
  });

  protected readonly unsaved = new ProtectedInput(
    () => '',
    () => this.uploader()?.file() && {},
  );

  protected readonly store: TakePicture = async (cropped, abortSignal, tell) => {
    const { use, size } = this.picture();
    const picture = size ? await scaled(cropped, size) : cropped;
    const { link } = await this.pictureSrv.store(use, picture, abortSignal, tell, this.id());
    if (!abortSignal.aborted) {
      this.dialog().close(link);
    }
  };
}

/**
 * Scales a cropped picture to the exact size. The cropper can only shrink: it would leave black pixels in an enlarged
 * picture.
 */
async function scaled(picture: File, [width, height]: Size): Promise<File> {
  const bitmap = await createImageBitmap(picture);
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  // The crop of a very long picture may not have the expected proportions. Cut off the excess instead of distorting it.
  const scale = Math.max(width / bitmap.width, height / bitmap.height);
  context.translate(width / 2, height / 2);
  context.scale(scale, scale);
  context.drawImage(bitmap, -bitmap.width / 2, -bitmap.height / 2);
  return new File([await canvas.convertToBlob({ type: picture.type })], picture.name, { type: picture.type });
}
