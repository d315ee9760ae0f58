/*
 * Shows the filters of a `DocumentSearch` as a form and writes each change to the `draft` signal
 * of that object. The component holds no choices itself, which is why they outlive the dialog. Ids
 * travel as text separated by commas: `picking` turns them into options for a picker, and `pick`
 * turns the picked options back into text. Options and labels come from the same search object, so
 * the form follows them as they load.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';

import { getDateString, readTime } from '../../../core/dates';
import { sameId } from '../../../core/ids';
import type { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { TextKey } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnDateTime } from '../../../ui/forms/vn-date-time';
import { VnField } from '../../../ui/forms/vn-field';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../ui/forms/vn-save-bar';
import type { Pickable } from '../../../ui/picker/pickable';
import { VnPicker } from '../../../ui/picker/vn-picker';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { DocumentFilters, idsIn } from './document-filters';
import type { DocumentSearch } from './document-search';

/**
 * What the template needs to show one picker for a filter that holds ids.
 */
interface Picking {
  readonly filter: 'cid' | 'sid' | 'eid';
  readonly label: TextKey;
  /** Options to choose from. `undefined` until they have loaded. */
  readonly from?: readonly Pickable[];
  readonly loading: Loading<unknown>;
  readonly picked: readonly Pickable[];
}

/** Dialog with all filters for documents. The choices are kept when the user closes it without searching. */
@Component({
  selector: 'vn-document-search',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDateTime,
    VnDialog,
    VnField,
    VnForm,
    VnLoading,
    VnPicker,
    VnSaveBar,
  ],
  templateUrl: './vn-document-search.html',
  styleUrl: './vn-document-search.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDocumentSearch {
  readonly search = input.required<DocumentSearch>();
  readonly closed = output<unknown>();

  protected readonly draft = computed(() => this.search().draft());
  /**
   * The shop picker appears only if the registry has shops. The picker for doc types disappears
   * only when the loaded list is empty: while it is `undefined`, the comparison with 0 is false
   * and the picker stays, with its loading state.
   */
  protected readonly pickings = computed<readonly Picking[]>(() => {
    const { docTypes, hasShops, items, loadingDocTypes, shops, labels } = this.search();
    const hasNoDocTypes = docTypes()?.length === 0;
    return [
      ...(hasNoDocTypes ? [] : [this.picking('cid', labels().docTypes, loadingDocTypes, docTypes())]),
      ...(hasShops() ? [this.picking('sid', 'PHRASE.LABEL_349', shops, shops.answer())] : []),
      this.picking('eid', labels().items, items, items.answer()),
    ];
  });
  protected readonly fields = computed(() => this.search().registry()?.listProfile ?? []);
  protected readonly days = computed(() =>
    this.search()
      .days()
      .map(({ filter, label }) => {
        // A missing or emptied day becomes `undefined`, so `readTime` never gets an empty text.
        const day = this.draft()[filter];
        return { filter, label, value: day ? readTime(day) : undefined };
      }),
  );
  /**
   * Field and value of each pair belong together: a field without a value, or the reverse, is
   * dropped when the filters are applied.
   */
  protected readonly profiles = [
    { number: 1, field: 'profile_item_1', value: 'profile_item_value_1' },
    { number: 2, field: 'profile_item_2', value: 'profile_item_value_2' },
  ] as const;

  protected readonly written = getDateString;
  protected readonly shown = (choice: Pickable): Pickable => choice;

  protected change(filter: keyof DocumentFilters, value?: string): void {
    // Makes a new object instead of changing the old one. The draft starts as the very object of
    // the applied filters, so changing it in place would alter those too, and the signal would not
    // notify its readers.
    this.search().draft.update((draft) => ({ ...draft, [filter]: value }));
  }

  protected pick(filter: Picking['filter'], picked: readonly Pickable[]): void {
    // Replaces the whole filter: options with ids 1 and 2 give '1,2', and no options give '',
    // which `idsIn` reads as no ids.
    this.change(filter, picked.map(({ id }) => id).join(','));
  }

  private picking(
    filter: Picking['filter'],
    label: TextKey,
    loading: Loading<unknown>,
    from?: readonly Pickable[],
  ): Picking {
    // An id without a loaded option stays picked under a substitute name, such as "#7". If it were
    // left out, the user could not see or remove a filter that is still in the draft.
    const picked = idsIn(this.draft()[filter]).map(
      (id) => from?.find((choice) => sameId(choice.id, id)) ?? { id, name: `#${id}` },
    );
    return { filter, label, loading, from, picked };
  }
}
