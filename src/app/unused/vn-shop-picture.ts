/*
 * Uploads a picture whose heading, use and size come from the entry of `pictures` that the `of`
 * input selects. The uploader receives `store` as a callback, which scales the picture if needed,
 * sends it to `PictureSrv` and closes the dialog with the link. The `closed` event of the dialog
 * then carries that link to the parent.
 */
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
import { PictureSize, scaled } from '../ui/forms/scaled-picture';
import { TakePicture, VnImageUploader } from '../ui/forms/vn-image-uploader';

interface ShopPicture {
  readonly heading: TextKey;
  readonly use: PictureUse;
  /** Width and height in pixels, if the pages of the shop expect a fixed size. */
  readonly size?: PictureSize;
}

/**
 * `satisfies` checks the entries but keeps their exact keys, which make up the type of `of`. An
 * entry added here is at once a valid value for that input.
 */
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

  /**
   * Typed as `ShopPicture` because the entry for a course has no `size`, and reading it below
   * wouldn't compile otherwise.
   */
  protected readonly picture = computed<ShopPicture>(() => pictures[this.of()]);
  /**
   * Matches the shape to which `store` scales: a cover gives 750 / 493, about 1.52. Without a size
   * it is 1, a square.
   */
  protected readonly proportion = computed(() => {
    const [width, height] = this.picture().size ?? [1, 1];
    return width / height;
  });

  /**
   * The second function gives an object once the uploader holds a file, and a falsy value before
   * that or while there is no uploader.
   */
  protected readonly unsaved = new ProtectedInput(
    () => '',
    () => this.uploader()?.file() && {},
  );

  /**
   * An arrow function, since the uploader gets it as a bare value and it still needs `this`.
   */
  protected readonly store: TakePicture = async (cropped, abortSignal, tell) => {
    const { use, size } = this.picture();
    const picture = size ? await scaled(cropped, size) : cropped;
    const { link } = await this.pictureSrv.store(use, picture, abortSignal, tell, this.id());
    // The upload may have been aborted during the waits above. Closing then would give the caller
    // the link of a picture that was given up.
    if (!abortSignal.aborted) {
      this.dialog().close(link);
    }
  };
}
