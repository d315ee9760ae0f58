/*
 * Connects the product form with loading, merging and saving through one `Editing` object. Its
 * values come from the product to edit, from an offer brought back with a new seller, or from
 * defaults. When an existing product is saved, the user's changes are merged into the version
 * stored by then, and the result becomes the form that is sent. A new product is sent straight
 * from the values.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { ConfigurableProduct, ProductText } from '../../../../contract/store';
import { PRODUCTS, appWith } from '../../../core/apps';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { CreateData } from '../../../core/create-data';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnTick } from '../../../ui/forms/vn-tick';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { offerLabels } from '../../offers/offer-labels';
import { mergeOfferChanges } from '../../offers/offer-values';
import { OfferWriting } from '../../offers/offer-writing';
import { productSynchronizer } from '../../offers/store-lists';
import { VnCategoryField } from '../../offers/vn-category-field';
import { VnLanguageTexts } from '../../offers/vn-language-texts';
import { VnOfferForm } from '../../offers/vn-offer-form';
import { VnTextsIn } from '../../offers/vn-texts-in';
import { takeNewSeller } from '../../sellers/way-back';
import { ProductValues, productForm, productValues } from './product-values';

/** Text fields below the name of the product, the most important ones for buyers first. */
const details: readonly { name: keyof ProductText; label: TextKey }[] = [
  { name: 'description', label: 'NOUNS.DESCRIPTION' },
  { name: 'variant', label: 'PHRASE.LABEL_704' },
  { name: 'ingredients', label: 'PHRASE.LABEL_725' },
  { name: 'allergens', label: 'PHRASE.LABEL_705' },
  { name: 'place_of_production', label: 'PHRASE.LABEL_702' },
  { name: 'ingredient_origin', label: 'PHRASE.LABEL_703' },
  { name: 'technical_features', label: 'PHRASE.LABEL_706' },
];

/**
 * Labels for the text fields, taken from `details` so that both stay in step. `summary` has none,
 * since the form doesn't show it.
 */
const textKeys: Partial<Record<keyof ProductText, TextKey>> = {
  title: 'PHRASE.LABEL_724',
  ...Object.fromEntries(details.map(({ name, label }) => [name, label])),
};

/** Dialog that creates or edits a product of the open box. */
@Component({
  selector: 'vn-edit-product',
  imports: [
    CapitalPipe,
    LowerCasePipe,
    TranslatePipe,
    VnCategoryField,
    VnControl,
    VnDialog,
    VnField,
    VnLanguageTexts,
    VnOfferForm,
    VnTextsIn,
    VnTick,
  ],
  templateUrl: './vn-edit-product.html',
  styleUrl: './vn-edit-product.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditProduct {
  private readonly offerWriting = inject(OfferWriting);
  private readonly translations = inject(Translations);
  /**
   * Read once, when the dialog is created, so a later change of box doesn't affect it. Without an
   * open box it is `NaN`.
   */
  private readonly boxId = Number(inject(BoxSyncService).value()?.objid);

  readonly data = input<CreateData>();
  /** Product to edit. If absent, a new one is created. */
  readonly product = input<ConfigurableProduct>();
  readonly closed = output<unknown>();

  protected readonly app = appWith(PRODUCTS);
  protected readonly box = inject(BoxSyncService).value;
  protected readonly lists = inject(productSynchronizer);
  /**
   * Has to stay below `app`, since fields are initialized in order.
   */
  protected readonly newSeller = takeNewSeller(this.app);
  protected readonly details = details;

  protected readonly editing = new Editing<ProductValues, ConfigurableProduct | undefined>({
    // Product 12 gives `product 12`, and a new one in box 5 gives `product in 5`, so new products
    // are kept apart by box.
    key: (product) => `product ${product?.id ?? `in ${this.boxId}`}`,
    // A product to edit takes precedence over the offer; without either, `productValues` starts
    // from empty texts.
    record: () => this.product() ?? this.newSeller?.offer,
    values: productValues,
    name: ({ texts, default_language }) => texts[default_language].title,
    // A function, so the providers are read when labels are needed and not when the dialog is
    // created.
    labels: () => ({
      ...offerLabels(textKeys, this.lists.providers.answer(), this.translations),
      byCourier: 'PHRASE.LABEL_8029',
    }),
    find: (product) => this.offerWriting.find(product, this.boxId),
    change: (before, after, product) =>
      this.offerWriting.change(product, this.boxId, this.lists, (stored) => {
        // `stored` is the version that `before` may no longer match. Merging against it keeps what
        // others have changed since the form was opened.
        const now = productValues(stored);
        const values = mergeOfferChanges(before, after, now);
        // The box is taken from the stored product, not from `boxId`. Passing the stored texts
        // makes a cleared text go out as an empty string.
        return productForm(values, stored.context_id, product.id, now.texts);
      }),
    // Nothing is stored yet, so there is neither an id nor earlier texts to pass.
    create: () =>
      this.offerWriting.creation(this.boxId, this.lists, (values) => productForm(values, this.boxId)),
  });
}
