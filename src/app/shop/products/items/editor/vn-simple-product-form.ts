/*
 * Shows the fields of an item and works out both fees from what is typed. The values belong to the
 * Editing object that comes in as formData: the methods here write into its fields, and the fees
 * are computed again whenever its values, the product or the shipping rates change. A fee is
 * undefined while something it depends on is missing. Products and rates are loaded elsewhere;
 * this component just reads their state.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { ConfigurableProduct, WeightUnit, weightUnits } from '../../../../../contract/store';
import { OutsideStates } from '../../../../session/outside-states';
import { TranslatePipe } from '../../../../startup/translate-pipe';
import type { Editing } from '../../../../ui/forms/editing';
import { IgnoreMouseWheel } from '../../../../ui/forms/ignore-mouse-wheel';
import { VnControl } from '../../../../ui/forms/vn-control';
import { VnDecimalField } from '../../../../ui/forms/vn-decimal-field';
import { VnField } from '../../../../ui/forms/vn-field';
import { CapitalPipe } from '../../../../ui/text/capital-pipe';
import { readDecimal } from '../../../../ui/text/decimal';
import { VnLoading } from '../../../../ui/vn-loading';
import { ListedItem, productSynchronizer } from '../../../offers/store-lists';
import { VnLanguageTexts } from '../../../offers/vn-language-texts';
import { VnTextsIn } from '../../../offers/vn-texts-in';
import { calculateLogisticFee, calculateMarketingFee } from './fees';
import { ItemValues, languagesOf, packageOf, sizes } from './item-values';
import { ItemWriting } from './item-writing';
import { VnFee } from './vn-fee';

/**
 * Lowest price for which a marketing fee is calculated: 0.1 gives one, 0.05 gives none.
 */
const LEAST_PRICE = 0.1;

/** Form fields of an item: name, size, quantity, package, price, and the fees that the shop keeps. */
@Component({
  selector: 'vn-simple-product-form',
  imports: [
    CapitalPipe,
    IgnoreMouseWheel,
    NgTemplateOutlet,
    TranslatePipe,
    VnControl,
    VnDecimalField,
    VnFee,
    VnField,
    VnLanguageTexts,
    VnLoading,
    VnTextsIn,
  ],
  templateUrl: './vn-simple-product-form.html',
  styleUrl: './vn-simple-product-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSimpleProductForm {
  private readonly outsideStates = inject(OutsideStates);

  readonly mode = input.required<'CREATE' | 'EDIT'>();
  readonly formData = input.required<Editing<ItemValues, ListedItem | undefined>>();
  /** Product of the item, `undefined` while it is loading. */
  readonly configurableProduct = input.required<ConfigurableProduct | undefined>();

  /**
   * ItemWriting isn't provided here, so this is the instance of the surrounding dialog, and the
   * loading state is that of the dialog's own request.
   */
  protected readonly loadingProducts = inject(ItemWriting).loadingProducts;
  protected readonly shippingCost = inject(productSynchronizer).shippingCost;
  protected readonly leastPrice = LEAST_PRICE;
  protected readonly sizes = sizes;
  protected readonly units = weightUnits;
  protected readonly languages = computed(() => {
    const product = this.configurableProduct();
    return product ? languagesOf(product) : [];
  });
  /**
   * Stays undefined without a product, with a price that can't be read as a number, or with one
   * below the least price.
   */
  protected readonly marketingFee = computed(() => {
    const [price, product] = [readDecimal(this.formData().values().price), this.configurableProduct()];
    return product && price !== undefined && price >= LEAST_PRICE
      ? calculateMarketingFee(price, Number(product.marketing_fee))
      : undefined;
  });
  /**
   * A single measure that is missing or 0 is enough to leave the fee undefined, as is a lack of
   * shipping rates.
   */
  protected readonly logisticsFee = computed(() => {
    const [size, rates] = [packageOf(this.formData().values()), this.shippingCost.answer()];
    return rates && Object.values(size).every(Boolean) ? calculateLogisticFee(size, rates) : undefined;
  });

  /**
   * Looks at the names of the changed fields, not at their values, so a field that was emptied
   * counts as well. Without changes the result is false.
   */
  protected isTouched(...names: (keyof ItemValues)[]): boolean {
    const changes = this.formData().changes() ?? {};
    return names.some((name) => name in changes);
  }

  protected chooseUnit(unit: string): void {
    this.formData().fields.weight_unit.set(unit as WeightUnit);
  }

  /**
   * Names the group that buyers of a new item will join. It gets the first title that the user types, even if the title
   * changes later.
   */
  protected suggestGroupName(title: string): void {
    const { group_name } = this.formData().fields;
    // A name that is already there is kept, whether typed or suggested. A title of nothing but
    // spaces is trimmed to an empty name, so the next title gets its chance.
    if (this.mode() === 'CREATE' && !group_name()) {
      group_name.set(title.trim());
    }
  }

  protected openShop(): void {
    this.outsideStates.open('frandoliHome');
  }
}
