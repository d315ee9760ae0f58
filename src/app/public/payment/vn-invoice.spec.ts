/*
 * Tests the invoice fields inside a small host form, because the check for missing fields starts
 * when that form is submitted. Its single test first submits incomplete data, then completes it
 * and switches client type and country back and forth. In the end the details must equal those
 * taken before the switches.
 */
import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { Translations } from '../../startup/translations';
import { VnForm } from '../../ui/forms/vn-form';
import { VnInvoice } from './vn-invoice';

const pay = vi.fn();

@Component({
  selector: 'vn-paying',
  imports: [VnForm, VnInvoice],
  template: `
    <form vnForm (complete)="pay()">
      <vn-invoice [organizationId]="21" />
      <button>Paga</button>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class VnPaying {
  readonly invoice = viewChild.required(VnInvoice);
  protected readonly pay = pay;
}

let fixture: ComponentFixture<VnPaying>;

/**
 * Finds an input or select by the beginning of its label. Despite the cast, the result is
 * `undefined` if no label matches, which the test uses to wait for a field and to check that one
 * is gone.
 */
const find = (name: string) => {
  const labels = [...fixture.nativeElement.querySelectorAll('label')];
  return labels.find(({ textContent }) => textContent.trim().startsWith(name))?.control as HTMLInputElement;
};

async function enter(name: string, value: string): Promise<void> {
  find(name).value = value;
  find(name).dispatchEvent(new Event('input'));
  await fixture.whenStable();
}

async function send(): Promise<void> {
  fixture.nativeElement.querySelector('button').click();
  await fixture.whenStable();
}

it('focuses a missing field, and keeps typed values while client type or country change', async () => {
  await TestBed.inject(Translations).use('it');
  fixture = TestBed.createComponent(VnPaying);
  // The countries arrive some time after rendering, so the test waits until Germany can be chosen.
  await vi.waitUntil(() => find('Scegli')?.querySelector('[value=DE]'), { timeout: 4000 });
  await send();
  expect(document.activeElement).toBe(find('Scegli'));

  await enter('Scegli', 'DE');
  await enter('Tipo', 'COMPANY');
  // The keys are beginnings of labels. `Città` gets a single space, which must count as empty, so
  // it is the field that the next submission focuses.
  const values = {
    Nome: 'Ada',
    Cognome: 'Rossi',
    Ragione: 'Ferri',
    Identificativo: '123',
    Via: 'Ring 1',
    CAP: '1',
    Città: ' ',
  };
  for (const [name, value] of Object.entries(values)) {
    await enter(name, value);
  }
  await send();
  expect(document.activeElement).toBe(find('Città'));
  expect(fixture.nativeElement.textContent).toContain('Obbligatorio');
  expect(pay).not.toHaveBeenCalled();

  await enter('Città', 'Berlin');
  // Taken while the form is complete, for comparison after the switches.
  const details = fixture.componentInstance.invoice().details();
  await enter('Tipo', 'INDIVIDUAL');
  expect(find('Ragione')).toBeUndefined();
  // The trip through another country and back must not lose the company's number, which is checked
  // below.
  await enter('Scegli', 'CH');
  await enter('Tipo', 'COMPANY');
  await enter('Scegli', 'DE');
  expect(find('Identificativo').value).toBe('123');
  await send();
  // The mock isn't reset in between, so this also proves that the two incomplete submissions
  // didn't reach `pay`.
  expect(pay).toHaveBeenCalledOnce();
  expect(fixture.componentInstance.invoice().details()).toEqual(details);
});
