import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { VnFileName } from './vn-file-name';

it.each([
  ['Conferma ordine Hotel ', 'Belvedere.pdf'],
  // A very short last word such as "4.pdf" is kept together with the word before.
  ['Mansarda Gentili, ', 'tavola 4.pdf'],
  ['https://fotografia.example/esem', 'pi/interni'],
  ['Orari.pdf', ''],
  ['דוח מכירות שנתי תל ', 'אביב.pdf'],
  // Split between the Hebrew words, they would change places.
  ['Contratto משה כהן תל אביב.pdf', ''],
])('never cuts off the end of a name that begins with "%s"', (start, end) => {
  const { nativeElement } = TestBed.createComponent(VnFileName, {
    bindings: [inputBinding('name', () => start + end)],
  });
  TestBed.tick();
  expect([...nativeElement.children].map(({ textContent }) => textContent)).toEqual([start, end]);
});
