/*
 * Tests the card dialog through its page, with `addCreditCard` replaced by a mock that decides how
 * each attempt ends. Before each test, a new dialog for organization 7 is rendered in Italian and
 * filled with valid card data, so a test only retypes what it needs to be wrong. The `closed` mock
 * records what the dialog returns.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { Translations } from '../../startup/translations';
import { SettingsSrv } from './settings-srv';
import { VnCCManager } from './vn-cc-manager';

const addCreditCard = vi.fn();
const closed = vi.fn();
let fixture: ComponentFixture<VnCCManager>;

const page = (): HTMLElement => fixture.nativeElement;

/**
 * Fills the inputs by their order in the page: cardholder, number, month, year, security code.
 * `texts` needs an entry for each input.
 */
function type(texts: readonly string[]): void {
  page()
    .querySelectorAll('input')
    .forEach((input, place) => {
      input.value = texts[place]!;
      // Setting `value` from code fires no event, so the component would miss the new text without
      // this one.
      input.dispatchEvent(new Event('input'));
    });
}

async function press(name: string): Promise<void> {
  const buttons = [...page().querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.trim() === name)!.click();
  await fixture.whenStable();
}

beforeEach(async () => {
  // The test environment doesn't implement modal dialogs.
  Object.assign(HTMLDialogElement.prototype, { showModal: vi.fn(), close: vi.fn() });
  // The mocks are shared by all tests, and expectations below count calls or read them by index,
  // so earlier calls and queued replies must go.
  [addCreditCard, closed].forEach((mock) => mock.mockReset());
  TestBed.configureTestingModule({ providers: [{ provide: SettingsSrv, useValue: { addCreditCard } }] });
  await TestBed.inject(Translations).use('it');
  fixture = TestBed.createComponent(VnCCManager);
  fixture.componentRef.setInput('orgId', 7);
  fixture.componentInstance.closed.subscribe(closed);
  await fixture.whenStable();
  type(['Anna Ferri', '5555 5555 5555 4444', '01', '2099', '012']);
});

it("doesn't take the year or the security code for the number of the card", async () => {
  // The year has two digits where four are needed, and the code has five where three are the most.
  type(['Anna Ferri', '5555 5555 5555 4444', '01', '28', '01234']);
  await press('Salva');
  const slips = [...page().querySelectorAll('.exp_year, .cvc')].map(({ textContent }) => textContent);
  expect(slips).toEqual([
    expect.stringContaining('Numero troppo corto.'),
    expect.stringContaining('Numero troppo lungo.'),
  ]);
});

it('returns a card that an attempt without an answer has saved already, and keeps leading zeros', async () => {
  addCreditCard.mockRejectedValueOnce({ error: 'Nessuna risposta', unanswered: true });
  await press('Salva');
  expect(page().querySelector('[role=alert]')?.textContent).toBe('Nessuna risposta');
  // The refused attempt must leave the typed data in place, since the next press sends it again
  // without retyping.
  expect(page().querySelector('input')?.value).toBe('Anna Ferri');

  addCreditCard.mockRejectedValueOnce({ error: 'Già salvata', CARD_EXIST: true, billing: { id: 5 } });
  await press('Salva');
  // Index 1 is the second attempt. The spaces in the number are gone, while `01` and `012` keep
  // their zeros because they are sent as text.
  expect(addCreditCard.mock.calls[1]).toEqual([
    {
      cardholder_name: 'Anna Ferri',
      number: '5555555555554444',
      exp_month: '01',
      exp_year: '2099',
      cvc: '012',
    },
    7,
  ]);
  expect(page().querySelector('[role=status]')?.textContent).toContain('già salvata');
  await press('Chiudi');
  expect(closed.mock.calls).toEqual([[expect.objectContaining({ id: 5 })]]);
});

it('closes by itself once a card is saved', async () => {
  addCreditCard.mockResolvedValueOnce({ id: 6 });
  await press('Salva');
  // The dialog first leaves its message on display for a moment, so the card is returned later,
  // without another press.
  expect(closed).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(closed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 6 })));
});

it('returns no card if the user cancels after a refusal', async () => {
  addCreditCard.mockRejectedValueOnce({ error: 'Carta rifiutata' });
  await press('Salva');
  await press('Annulla');
  // One call with `undefined` tells the parent that the dialog has closed without a card.
  expect(closed.mock.calls).toEqual([[undefined]]);
});
