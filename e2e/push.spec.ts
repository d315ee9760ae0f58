import { Page } from '@playwright/test';

import { expect, openUserMenu, signIn, test } from './fixtures';

test.use({ permissions: ['notifications'] });

test('try', async ({ page, service }) => {
  page.on('console', (m) => console.log(m.text())); page.on('requestfailed', (r) => console.log(r.url(), r.failure())); page.on('response', (r) => /push|fireb/.test(r.url()) && console.log(r.url(), r.status()));
  await signIn(page, 'anna');
  await page.waitForTimeout(4000);
  console.log((await service.requests('firebase')).map((r) => JSON.stringify([r.query, r.body, r.status])));
  const state = () => page.evaluate(async () => {
    const r = await navigator.serviceWorker.getRegistration();
    return [r?.active?.state, (await r?.getNotifications())?.map((n) => n.title + '|' + n.body), Object.keys(localStorage), !!navigator.serviceWorker.controller];
  });
  console.log(await state());
  console.log(await page.evaluate(() => [Notification.permission, localStorage.pushesOffered]));
  const worker = await page.context().newCDPSession(page);
  const registration = new Promise<string>((resolve) => worker.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => registrations[0] && resolve(registrations[0].registrationId)));
  await worker.send('ServiceWorker.enable');
  const registrationId = await registration;
  const deliver = () => worker.send('ServiceWorker.deliverPushMessage', { origin: service.address, registrationId, data: JSON.stringify({ data: { title: 'Bruno', message: 'Ciao <b>Anna</b>' } }) });
  await deliver();
  await expect(page.getByText('Ciao <b>Anna</b>')).toBeVisible();
  const other = await page.context().newPage();
  await other.goto('about:blank');
  console.log(await page.evaluate(() => document.visibilityState));
  await page.reload();
  await page.waitForTimeout(3000);
  console.log(await state(), (await service.requests('firebase')).length);
  await (await openUserMenu(page)).getByRole('menuitem', { name: 'Esci' }).click();
  await expect(page.getByRole('heading', { name: 'Accedi con il tuo Account' })).toBeVisible();
  await page.waitForTimeout(300);
  console.log(await state(), (await service.requests('logout')).map((r) => JSON.stringify(r.body)));
  await signIn(page, 'bruno');
  await expect.poll(async () => (await service.requests('firebase'))).toHaveLength(2);
  console.log(await state());
});
