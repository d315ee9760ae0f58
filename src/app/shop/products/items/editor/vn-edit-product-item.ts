/*
 * Runs the dialog in two steps: a new item first needs a product, an existing one goes straight to
 * the form. The Editing object holds the field values and hands loading, creating and changing to
 * ItemWriting, which this component provides itself, so every open dialog has its own instance.
 * Initialising calls prepare, whose products then feed the picker and the lookup of the chosen
 * product. That product's id lives in the form values, not in a separate signal, so the step, the
 * heading and the picker's selection follow from the same state.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';

import type { ConfigurableProduct } from '../../../../../contract/store';
import { PRODUCTS } from '../../../../core/apps';
import { BoxSyncService } from '../../../../core/box-sync-service';
import { Broadcaster } from '../../../../core/broadcaster';
import type { CreateData } from '../../../../core/create-data';
import { TranslatePipe } from '../../../../startup/translate-pipe';
import { Translations } from '../../../../startup/translations';
import { VnDialog } from '../../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../../ui/forms/editing';
import { VnEditing } from '../../../../ui/forms/vn-editing';
import { VnForm } from '../../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../../ui/forms/vn-save-bar';
import type { Pickable } from '../../../../ui/picker/pickable';
import { VnPicker } from '../../../../ui/picker/vn-picker';
import { CapitalPipe } from '../../../../ui/text/capital-pipe';
import { VnLoading } from '../../../../ui/vn-loading';
import { ListedItem, itemName } from '../../../offers/store-lists';
import { offerTitle } from '../../../offers/vn-offer-card';
import { ItemValues, itemLabels, itemValues } from './item-values';
import { ItemWriting } from './item-writing';
import { VnSimpleProductForm } from './vn-simple-product-form';

/**
 * Dialog that creates or edits an item, a size in which a product is sold. A new item starts with the choice of its
 * product.
 */
@Component({
  selector: 'vn-edit-product-item',
  imports: [
    CapitalPipe,
    NgTemplateOutlet,
    TranslatePipe,
    VnDialog,
    VnEditing,
    VnForm,
    VnLoading,
    VnPicker,
    VnSaveBar,
    VnSimpleProductForm,
  ],
  providers: [ItemWriting],
  templateUrl: './vn-edit-product-item.html',
  styleUrl: './vn-edit-product-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditProductItem implements OnInit {
  private readonly box = inject(BoxSyncService).value;
  private readonly broadcaster = inject(Broadcaster);
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);
  protected readonly writing = inject(ItemWriting);

  readonly data = input<CreateData>();
  /** Item to edit. If absent, a new one is created. */
  readonly item = input<ListedItem>();
  readonly closed = output<unknown>();

  private readonly choice = viewChild<ElementRef<HTMLElement>>('choice');
  /**
   * The read option yields the DOM element even if the template reference stands on a component,
   * since focusFirst needs querySelector.
   */
  private readonly form = viewChild<unknown, ElementRef<HTMLElement>>('form', { read: ElementRef });

  /**
   * Starts as true without an item and is worked out again if the item input changes. In between,
   * goOn and goBack overwrite it.
   */
  protected readonly isAtProducts = linkedSignal(() => !this.item());

  protected readonly editing = new Editing<ItemValues, ListedItem | undefined>({
    // An item with id 7 gives "item 7". Without an item, the id of the open box takes its place,
    // so box 12 gives "item in 12" and new items of different boxes have different keys.
    key: (item) => `item ${item?.id ?? `in ${this.box()?.objid}`}`,
    record: this.item,
    values: (item) => itemValues(item, this.translations.lang()),
    // The title is taken in the default language of the chosen product, or in Italian as long as
    // no product is chosen or found.
    name: ({ texts, configurable_id }) =>
      texts[this.writing.productWith(configurable_id)?.default_language ?? 'it'].title,
    labels: () => itemLabels(this.translations),
    find: (item) => this.writing.find(item),
    create: () => this.writing.creation(),
    change: (before, after, item) => this.writing.change(before, after, item),
  });

  protected readonly product = computed(() =>
    this.writing.productWith(this.editing.fields.configurable_id()),
  );
  /**
   * An existing item is named by itself. For a new one, the product's title appears only after the
   * first step, since the choice is still open before that.
   */
  protected readonly about = computed(() => {
    const [item, product] = [this.item(), this.product()];
    return item ? itemName(item) : product && !this.isAtProducts() ? offerTitle(product) : '';
  });
  protected readonly chosen = computed(() => {
    const product = this.product();
    return product ? [product] : [];
  });
  /**
   * Turns a missing or empty image into false.
   */
  protected readonly shown = (product: ConfigurableProduct): Pickable => ({
    id: product.id,
    name: offerTitle(product),
    image: product.image || false,
  });

  ngOnInit(): void {
    // Inputs have no values yet in the constructor, so the item can be read here at the earliest.
    this.writing.prepare(this.item());
  }

  /**
   * Sets the product in the form. Its initial values change, too, so that the chosen product alone doesn't count as an
   * unsaved change.
   */
  protected choose([product]: readonly ConfigurableProduct[]): void {
    // An empty selection makes this undefined, which removes the product from the form again.
    const configurable_id = product?.id;
    this.editing.before.update((before) => ({ ...before, configurable_id }));
    this.editing.write({ configurable_id });
  }

  protected goOn(): void {
    this.isAtProducts.set(false);
    this.focusFirst(this.form);
  }

  protected goBack(): void {
    this.isAtProducts.set(true);
    this.focusFirst(this.choice);
  }

  protected createProduct(): void {
    this.closed.emit(undefined);
    this.broadcaster.broadcast('APP_CREATE', { appId: PRODUCTS });
  }

  private focusFirst(form: typeof this.form): void {
    // Skips fields inside a hidden element, such as those of a step that isn't displayed, because
    // they can't take the focus.
    const first = 'input:not([hidden] *), textarea:not([hidden] *)';
    // The step has just been switched, but the page doesn't show it yet. The query therefore runs
    // after the next rendering, when the fields of the new step can be focused. The injector has
    // to be passed because this runs from event handlers, outside an injection context.
    afterNextRender(() => form()?.nativeElement.querySelector<HTMLElement>(first)?.focus(), {
      injector: this.injector,
    });
  }
}
