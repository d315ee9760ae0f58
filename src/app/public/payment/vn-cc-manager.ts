import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';

import type { CreditCard, KnownCard } from '../../../contract/billing';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { MayDismiss, VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnOutcome } from '../../ui/forms/vn-outcome';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { digitsError, digitsOf } from './card-digits';
import { SettingsSrv } from './settings-srv';

type Digits = Exclude<keyof CreditCard, 'cardholder_name'>;

interface DigitField {
  readonly name: Digits;
  readonly label: TextKey;
  readonly missing: TextKey;
  readonly autocomplete: string;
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

const TIME_TO_READ = 1000;

/**
 * Dialog that saves a card, and closes with its id, even if the card was saved before. The typed card data must never
 * be kept outside of this dialog.
 */
@Component({
  selector: 'vn-cc-manager',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnOutcome, VnSaveBar],
  templateUrl: './vn-cc-manager.html',
  styleUrl: './vn-cc-manager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCCManager {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly settingsSrv = inject(SettingsSrv);

  /** Organization that the card belongs to. If absent, the card is the user's own. */
  readonly orgId = input<number>();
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
    fits: (text: string) => !digitsError(text, field),
  }));
  protected readonly saving = new Sending();
  protected readonly saved = signal<{ id: number; isKnown: boolean } | undefined>(undefined);
  protected readonly slipIn = digitsError;

  protected readonly mayDismiss: MayDismiss = (by, over) => {
    const isTyped = Object.values(this.card).some((text) => text() !== '');
    return by !== 'slip' || !isTyped || this.saved() !== undefined || this.dialogBoxService.mayDiscard(over);
  };

  protected async save(dialog: VnDialog<{ id: number }>): Promise<void> {
    if (await this.saving.run(async () => this.saved.set(await this.store()))) {
      setTimeout(() => dialog.close(), TIME_TO_READ);
    }
  }

  private async store(): Promise<{ id: number; isKnown: boolean }> {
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
      if (CARD_EXIST && billing) {
        return { id: billing.id, isKnown: true };
      }
      throw failure;
    }
  }
}
