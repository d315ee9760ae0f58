/*
 * Collects card data in a dialog, sends it to the service and reports the id of the saved card.
 * `save` runs `store` through `unsaved`, puts the result into `saved` and closes the dialog after
 * a short delay. A refusal because the card exists already counts as success if it brings the
 * card's id. The typed texts live in the signals of `card`, and the limits in `digitFields` decide
 * which of them fit.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';

import type { CreditCard, KnownCard } from '../../../contract/billing';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { BackgroundSaving } from '../../ui/dialogs/background-saving';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnUnsaved } from '../../ui/dialogs/vn-unsaved';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnOutcome } from '../../ui/forms/vn-outcome';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { digitsError, digitsOf } from './card-digits';
import { SettingsSrv } from './settings-srv';

/**
 * Fields of the card that consist of digits. The names index both `card` and the entries of
 * `digitFields`, so they must match the contract's keys.
 */
type Digits = Exclude<keyof CreditCard, 'cardholder_name'>;

interface DigitField {
  readonly name: Digits;
  readonly label: TextKey;
  readonly missing: TextKey;
  readonly autocomplete: string;
  /**
   * Least number of digits. Only the year sets it, so that `28` is refused as too short instead of
   * being sent as a year.
   */
  readonly least?: number;
  readonly most: number;
}

const digitFields: readonly DigitField[] = [
  {
    name: 'number',
    label: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.NUMBER',
    missing: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.NUMBER_REQUIRED',
    autocomplete: 'cc-number',
    most: 16,
  },
  {
    name: 'exp_month',
    label: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.MONTH',
    missing: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.MONTH_REQUIRED',
    autocomplete: 'cc-exp-month',
    most: 2,
  },
  {
    name: 'exp_year',
    label: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.YEAR',
    missing: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.YEAR_REQUIRED',
    autocomplete: 'cc-exp-year',
    least: 4,
    most: 4,
  },
  {
    name: 'cvc',
    label: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.CVC',
    missing: 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.CVC_REQUIRED',
    autocomplete: 'cc-csc',
    most: 3,
  },
];

/**
 * Milliseconds between a successful save and the closing of the dialog, so that the user can read
 * the message.
 */
const TIME_TO_READ = 1000;

/**
 * Dialog that saves a card, and closes with its id, even if the card was saved before. The typed card data must never
 * be kept outside of this dialog.
 */
@Component({
  selector: 'vn-cc-manager',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnOutcome, VnSaveBar, VnUnsaved],
  templateUrl: './vn-cc-manager.html',
  styleUrl: './vn-cc-manager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCCManager {
  private readonly settingsSrv = inject(SettingsSrv);
  private readonly translations = inject(Translations);

  /** Organization that the card belongs to. If absent, the card is the user's own. */
  readonly orgId = input<number>();
  /**
   * Emits `undefined` if the dialog closes without a saved card, for example after Cancel.
   */
  readonly closed = output<{ id: number } | undefined>();

  protected readonly card = {
    cardholder_name: signal(''),
    number: signal(''),
    exp_month: signal(''),
    exp_year: signal(''),
    cvc: signal(''),
  };
  protected readonly digitFields = digitFields.map((field) => ({
    ...field,
    // Each function keeps its own entry, so the check uses that field's limits: for `cvc`, `012`
    // fits and `01234` doesn't, since `most` is 3.
    fits: (text: string) => !digitsError(text, field),
  }));
  protected readonly unsaved = new BackgroundSaving({
    // Card data must not be kept after the dialog has closed, so `values` only tells that something was typed.
    form: () => '',
    // An empty object stands for unsaved input, `undefined` for none. Once `saved` is set, the
    // texts still in the fields no longer count. `saved` is declared further down, so this
    // function can't be called while the class fields are being initialized.
    values: () => (!this.saved() && Object.values(this.card).some((text) => text()) ? {} : undefined),
    name: () => this.translations.get('INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.CARD'),
  });
  protected readonly saving = this.unsaved.sending;
  /**
   * Stays `undefined` until an attempt succeeds. `isKnown` tells a card that the service had
   * already from a new one.
   */
  protected readonly saved = signal<{ id: number; isKnown: boolean } | undefined>(undefined);
  protected readonly slipIn = digitsError;

  protected async save(dialog: VnDialog<{ id: number }>): Promise<void> {
    // If `store` rejects, `saved` isn't set, and the typed data stays for another attempt.
    if (await this.unsaved.run(async () => this.saved.set(await this.store()))) {
      setTimeout(() => dialog.close(), TIME_TO_READ);
    }
  }

  private async store(): Promise<{ id: number; isKnown: boolean }> {
    // The result stays text, since a conversion to a number would turn the month `01` into `1` and
    // the code `012` into `12`.
    const digits = (name: Digits) => digitsOf(this.card[name]());
    const card = {
      cardholder_name: this.card.cardholder_name().trim(),
      number: digits('number'),
      exp_month: digits('exp_month'),
      exp_year: digits('exp_year'),
      cvc: digits('cvc'),
    };
    try {
      const { id } = await this.settingsSrv.addCreditCard(card, this.orgId());
      return { id, isKnown: false };
    } catch (failure) {
      // An earlier attempt may have saved the card although its answer was lost.
      const { CARD_EXIST, billing } = failure as Partial<KnownCard>;
      // Both are needed: without `billing` there is no id to return, so the refusal is passed on
      // as a failure.
      if (CARD_EXIST && billing) {
        return { id: billing.id, isKnown: true };
      }
      throw failure;
    }
  }
}
