import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PictureSrv } from '../../stores/picture-srv';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import { ProtectedInput } from '../../ui/dialogs/protected-input';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnUnsaved } from '../../ui/dialogs/vn-unsaved';
import { PictureSize, scaled } from '../../ui/forms/scaled-picture';
import { TakePicture, VnImageUploader } from '../../ui/forms/vn-image-uploader';
import { withNewPictures } from '../offers/new-pictures';
import { ServicesSrv } from '../offers/services-srv';
import { productSynchronizer } from '../offers/store-lists';
import { offerTitle } from '../offers/vn-offer-card';

/** The pages of the shop expect pictures of exactly this size. */
const SIZE: PictureSize = [500, 500];

/** Dialog that replaces the picture of a product. The picture is saved as soon as it is cropped. */
@Component({
  selector: 'vn-product-image',
  imports: [TranslatePipe, VnDialog, VnImageUploader, VnUnsaved],
  template: `
    <vn-dialog
      closable
      wide
      [heading]="'PICTURE.OF_PRODUCT' | translate"
      [about]="title()"
      (closed)="closed.emit($event)"
    >
      <vn-image-uploader large [image]="image()" [take]="save" [vnUnsaved]="unsaved" />
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductImage {
  private readonly pictureSrv = inject(PictureSrv);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly products = inject(productSynchronizer).offers;
  private readonly dialog = viewChild.required<VnDialog<unknown>>(VnDialog);
  private readonly uploader = viewChild(VnImageUploader);

  readonly product = input.required<ConfigurableProduct>();
  readonly closed = output<unknown>();

  protected readonly title = computed(() => offerTitle(this.product()));
  protected readonly image = computed(() => {
    // Read the product from the list, which has the latest picture: an upload may have ended after an earlier dialog
    // was closed.
    const product = this.product();
    return (this.products.items().find(({ id }) => id === product.id) ?? product).image ?? '';
  });

  private readonly saving = backgroundSending(this.title);
  private saved?: Promise<boolean>;
  protected readonly unsaved = new ProtectedInput(
    () => '',
    // The picture counts as unsaved only until its upload starts, since closing the dialog doesn't stop the upload.
    () => (this.uploader()?.file() && !this.saving.underWay() ? {} : undefined),
  );

  protected readonly save: TakePicture = async (picture, abortSignal, tell) => {
    // If the user cancelled the previous picture too late, it may still be saving. Wait for it, so that this picture is
    // saved last.
    await this.saved;
    if (abortSignal.aborted) {
      return;
    }
    this.saved = this.saving.run(() => this.send(picture, this.givenUp(abortSignal), tell));
    const isSaved = await this.saved;
    const failure = this.saving.failure();
    if (failure) {
      throw failure;
    }
    if (isSaved && !abortSignal.aborted) {
      this.dialog().close();
    }
  };

  private async send(cropped: File, givenUp: AbortSignal, tell: (progress: number) => void): Promise<void> {
    const { id } = this.product();
    const picture = await scaled(cropped, SIZE);
    const { link } = await this.pictureSrv.store('courseCover', picture, givenUp, tell, id);
    const form = { product: { cover_image: link, image: link } };
    const product = await this.servicesSrv.updateConfigurableProduct(id, form);
    this.products.change({ ...withNewPictures(product), id });
  }

  /**
   * Returns a signal that aborts the upload when the user cancels it. Closing the dialog doesn't abort it: the upload
   * then continues in the background.
   */
  private givenUp(abortSignal: AbortSignal): AbortSignal {
    const givenUp = new AbortController();
    const dialog = this.dialog();
    abortSignal.addEventListener('abort', () => !dialog.isOver && givenUp.abort());
    return givenUp.signal;
  }
}
