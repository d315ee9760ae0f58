/*
 * Uploads a picture through the dialog with a simulated server, and checks that the dialog closes
 * with the link from the answer. It calls the function that the uploader received as `take`,
 * instead of choosing and cropping a file on the page.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';

import { Translations } from '../startup/translations';
import { VnImageUploader } from '../ui/forms/vn-image-uploader';
import { VnShopPicture } from './vn-shop-picture';

it('closes with the URL of the stored picture', async () => {
  // Stubbed, so that the test doesn't depend on a DOM that can open and close dialogs.
  Object.assign(HTMLDialogElement.prototype, { showModal: vi.fn(), close: vi.fn() });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: Translations, useValue: { get: (key: string) => key, lang: () => 'it' } },
    ],
  });
  const closed = vi.fn();
  const fixture = TestBed.createComponent(VnShopPicture, {
    bindings: [
      inputBinding('of', () => 'course'),
      inputBinding('id', () => 7),
      outputBinding('closed', closed),
    ],
  });
  await fixture.whenStable();
  const uploader = fixture.debugElement.query(By.directive(VnImageUploader)).componentInstance;
  // Not awaited here, since the promise can't settle before the request is answered below. A
  // course has no fixed size, so no scaling comes before the request.
  const taken = uploader.take()(new File(['red'], 'red.png'), new AbortController().signal, vi.fn());
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('user/upload'))
    .flush({ link: 'red.png', icon: 'small.png' });
  await taken;
  // Comparing all calls also proves that `closed` fired just once, and with `link` rather than
  // `icon`.
  expect(closed.mock.calls).toEqual([['red.png']]);
});
