/*
 * Checks which URL and window target `OutsideStates.open` passes to `window.open`, in the browser
 * and in the phone build. `opened` does the work: it builds the service anew with made-up hosts,
 * opens one name and returns the arguments of that call, so each case runs it once per build.
 */
import { TestBed } from '@angular/core/testing';

import { ENVIRONMENT_GLOBALS, readSettings } from '../startup/environment-globals';
import { OutsideStates } from './outside-states';

const hosts = { CLIENT_URL: 'site.example', KSR_URL: 'store.example', FOODCLUSTER_URL: 'food.example' };
const check = 'store.example/store/server/api.php?command=getUserinfo&goto=';

describe('other applications of the service', () => {
  afterEach(() => vi.restoreAllMocks());

  it.each([
    { name: 'settings.profile', address: 'site.example/app/settings/profile', stamp: '?t=5' },
    {
      name: 'settings.upgrade',
      params: { planType: 'PRO', planId: 7 },
      address: 'site.example/app/settings/upgrade?planType=PRO&planId=7',
      stamp: '&t=5',
    },
    {
      name: 'settings.serviceProviders.transactionDetail',
      params: { id: '../x', ebtId: 9 },
      address: 'site.example/app/settings/service-provider/..%2Fx/transaction/9',
      stamp: '?t=5',
    },
    { name: 'frandoliProductDetail', params: { productId: 3 }, address: 'food.example/product/3' },
    { name: 'onboardingVONTREL', address: 'site.example/signup/#/create-organization', stamp: '?t=5' },
  ])('$name opens $address', ({ name, params, address, stamp = '' }) => {
    // The browser build takes over `http:` from the test page, while the phone build uses `https:`
    // in any case.
    expect(opened(false, name, params)).toEqual([`http://${address}`, '_self']);
    expect(opened(true, name, params)).toEqual([`https://${address}${stamp}`, '_system']);
  });

  it.each([
    { name: 'buyerDetail', params: { orderid: 12 }, path: 'buyer-detail/12' },
    { name: 'vontrelStoreClusterSingleItem', params: { id: 4, cluster: 'frandoli' }, path: '4/4' },
    {
      name: 'vontrelStoreClusterSingleItem',
      params: { id: 4, cluster: 'frandoli', edit: 'edit' },
      path: 'product/4/edit',
    },
  ])('$name opens $path of the store, by way of its sign-on check', ({ name, params, path }) => {
    // `goto` repeats the scheme, so both parts of the URL have to change with the build.
    const rest = `${path}&sso-check=true`;
    expect(opened(false, name, params)[0]).toBe(`http://${check}http://store.example/store/${rest}`);
    expect(opened(true, name, params)[0]).toBe(`https://${check}https://store.example/store/${rest}`);
  });

  function opened(IS_PHONE_BUILD: boolean, name: string, params = {}): unknown[] {
    vi.spyOn(Date, 'now').mockReturnValue(5);
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    const settings = { ...readSettings(), ...hosts, IS_PHONE_BUILD };
    // The service reads its settings when it is created, so the second call in a test needs a new
    // injector.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [{ provide: ENVIRONMENT_GLOBALS, useValue: settings }],
    });
    TestBed.inject(OutsideStates).open(name, params);
    return open.mock.lastCall!;
  }
});
