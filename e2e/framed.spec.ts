/*
 * Uses apps that the client embeds as iframes, and checks when their pages are loaded, kept or
 * replaced and when a token is requested for them. The tests find an app's page by the title of
 * its iframe, and often read in its footer what it has received. The worker's service can be told
 * to refuse a token, and its log shows how many were requested. The `reset` fixture runs before
 * each test, so these counts don't include earlier tests.
 */
import type { FrameLocator, Page } from '@playwright/test';

import { dialog, enter, expect, follow, test } from './fixtures';

const TOKEN = 'product-services/access/AuthToken';

/**
 * A frame locator is resolved anew at each use, so it still works after the client has replaced
 * the iframe.
 */
const framed = (page: Page, title: string): FrameLocator => page.frameLocator(`iframe[title="${title}"]`);
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

// In box 901, the tabs and the page that creates a campaign come from different URLs.
for (const box of [2402, 901]) {
  test(`creating a campaign in box ${box} reloads the list, while switching tabs keeps what the user has typed`, async ({
    page,
    service,
  }) => {
    await enter(page, 'anna', `context/${box}/campaign?tab=tab2`);
    const search = framed(page, 'Report campagne').getByLabel('Cerca');
    await search.fill('in');
    await tab(page, 'Programma campagne').click();
    await expect(framed(page, 'Programma campagne').getByRole('table')).toBeVisible();
    // The first tab is hidden, and the text typed there has to survive both this and the cancelled
    // dialog below.
    await expect(search).toBeHidden();

    await page.getByRole('button', { name: 'Crea Campagna' }).click();
    await expect(dialog(page)).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toBeHidden();
    await tab(page, 'Report campagne').click();
    await expect(search).toHaveValue('in');
    // Opening two tabs, cancelling a dialog and returning to the first tab have led to two token
    // requests, so not every one of these steps asks for a new one.
    expect(await service.requests(TOKEN)).toHaveLength(2);

    await page.getByRole('button', { name: 'Crea Campagna' }).click();
    const form = framed(page, 'Nuova campagna');
    // The tags have to appear literally in the list. If the name were inserted as HTML, they would
    // be missing from the row that is expected below.
    await form.getByLabel('Nome').fill('Sedie <b>& tavoli</b>');
    await form.getByLabel('Canale').fill('SMS');
    await form.getByLabel('Invio').fill('2099-03-01');
    await form.getByRole('button', { name: 'Crea' }).click();
    await expect(form.getByRole('status')).toContainText('è in elenco');
    await dialog(page).getByRole('button', { name: 'Chiudi' }).click();

    // The dialog was opened from the other tab, so creating a campaign also switches to the tab
    // that lists it.
    await expect(page.getByRole('tab', { name: 'Programma campagne', selected: true })).toBeVisible();
    const row = { name: 'Sedie <b>& tavoli</b> SMS 01/03/2099' };
    await expect(framed(page, 'Programma campagne').getByRole('row', row)).toBeVisible();
    // Creating the campaign has added one request to the two before. Each names the box and its
    // app, for example `app-38-901` for box 901.
    const tokens = await service.requests(TOKEN);
    expect(tokens.map(({ query }) => query)).toEqual(
      Array(3).fill({ context_id: String(box), app_uid: `app-38-${box}` }),
    );
    await tab(page, 'Report campagne').click();
    // The text "in" is gone, which shows that this tab was reloaded too, not only the one with the
    // new row.
    await expect(search).toHaveValue('');
  });
}

test('each page of an embedded app gets a new token, whenever its tab is shown', async ({
  page,
  service,
}) => {
  const tokens = async () => (await service.requests(TOKEN)).length;
  await enter(page, 'anna', 'context/2402/campaign');
  // "Dashboard" comes twice, so that returning to a page is covered: the expected counts are 1, 2
  // and 3.
  for (const [index, name] of ['Dashboard', 'Report campagne', 'Dashboard'].entries()) {
    await tab(page, name).click();
    await expect(framed(page, name).getByRole('contentinfo')).toContainText('Accesso valido');
    expect(await tokens()).toBe(index + 1);
  }
  // The old page is gone, not only hidden.
  await expect(page.locator('iframe')).toHaveCount(1);

  // Only the next token request is refused, so the tab opened after it works without another
  // change to the service.
  await service.answer({ path: TOKEN, times: 1, refuse: { error: 'Accesso sospeso' } });
  await tab(page, 'Report campagne').click();
  await expect(page.getByRole('alert')).toHaveText('Accesso sospeso');
  await tab(page, 'Dashboard').click();
  await expect(framed(page, 'Dashboard').getByRole('heading', { name: 'Dashboard' })).toBeVisible();
  await expect(page.getByRole('alert')).toHaveCount(0);
});

test('an embedded app gets the parameters of the URL, and creates entries for the open tab', async ({
  page,
}) => {
  // Decoded, `appVar1` is `a&context_id=1`. Passed on without being encoded again, it would add a
  // second `context_id`. The footer has to show 104 and the whole value as one parameter.
  await enter(page, 'anna', 'context/104/ruvano-admin/tab4?appVar1=a%26context_id%3D1');
  const invoices = framed(page, 'Fatture');
  await expect(invoices.getByRole('contentinfo')).toContainText('context_id 104 appVar1 a&context_id=1');
  await page.getByRole('button', { name: 'Crea nuovo' }).click();
  const form = framed(page, 'Fatture - Crea nuovo');
  // A slow device still has to draw when the user clicks again.
  await page.evaluate(() => {
    // Each callback runs half a second after its frame and still gets the time of that frame. This
    // slows only the client's page, not the app inside the iframe.
    const draw = window.requestAnimationFrame.bind(window);
    window.requestAnimationFrame = (act) => draw((time) => setTimeout(act, 500, time));
  });
  await form.getByLabel('Oggetto').click();
  await page.keyboard.type('Saldo testiere');
  // The user clicks beside the dialog by mistake.
  await page.mouse.click(5, 5);
  // The click outside doesn't discard the form but leads to a question. After choosing to
  // continue, the subject typed before is still there, as the row in the list shows at the end.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Continua a modificare' }).click();
  await form.getByLabel('Cliente').fill('Hotel Belvedere');
  await form.getByLabel('Importo').fill('12880');
  await form.getByRole('button', { name: 'Crea' }).click();
  await expect(form.getByRole('status')).toContainText('è in elenco');
  await dialog(page).getByRole('button', { name: 'Chiudi' }).click();
  await expect(invoices.getByRole('row', { name: /Saldo testiere/ })).toBeVisible();

  await tab(page, 'Filiali').click();
  await expect(framed(page, 'Filiali').getByRole('table')).toBeVisible();
  // The button belongs to the open tab: "Fatture" offers to create an entry, "Filiali" doesn't.
  await expect(page.getByRole('button', { name: 'Crea nuovo' })).toBeHidden();
});

test('shows an error and a retry button if access to an embedded app fails', async ({ page, service }) => {
  // Set before the page opens, so that its first token request is refused and the one after
  // "Riprova" succeeds.
  await service.answer({ path: TOKEN, times: 1, refuse: { error: 'Accesso sospeso' } });
  // This app has no third tab, so the first one opens.
  await enter(page, 'anna', 'context/2402/upsell/tab3');
  await expect(page.getByRole('alert')).toHaveText('Accesso sospeso');
  await expect(page.locator('iframe')).toHaveCount(0);
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(framed(page, 'Report campagne').getByRole('table')).toBeVisible();

  // The open page must not hide that the one of a link has failed.
  await service.answer({ path: TOKEN, times: 1, refuse: { error: 'Accesso scaduto' } });
  await follow(page, 'context/2402/upsell/tab2?appVar1=x');
  await expect(page.getByRole('alert')).toHaveText('Accesso scaduto');
});

test("a link can't open other sites in the frame of an embedded app", async ({ page, service }) => {
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  const apps = `${service.address.replace('localhost', '127.0.0.1')}/framed/`;
  const open = (iframeURL: string) =>
    page.goto(`context/2402/campaign/tab1?iframeURL=${encodeURIComponent(iframeURL)}`);
  await enter(page, 'anna');

  // The second address begins with the same characters as that of the apps, up to the port, so
  // comparing only this beginning would accept it. In the one with "@", everything before that
  // sign is user information, and the host is `evil.example`.
  const foreign = ['https://evil.example/framed/', apps.replace('/framed', '.evil.example/framed')];
  for (const address of [...foreign, apps.replace('/framed', '@evil.example/framed')]) {
    await open(address);
    await expect(framed(page, 'Dashboard').getByRole('heading', { name: 'Dashboard' })).toBeVisible();
    // The refused address still reaches the app as an ordinary parameter, while the frame shows
    // the usual page.
    await expect(framed(page, 'Dashboard').getByRole('contentinfo')).toContainText(`iframeURL ${address}`);
  }
  // Compares hosts only, because the foreign addresses also occur in the query of the client's own
  // URLs.
  expect(asked.filter((address) => new URL(address).host.includes('evil'))).toEqual([]);

  // An address below that of the apps does open, so the parameter has an effect and the checks
  // above aren't met merely because it is ignored.
  await open(`${apps}showroom/schedule`);
  await expect(framed(page, 'Dashboard').getByRole('heading', { name: 'in programma' })).toBeVisible();
});

test('an embedded app can be used before it has loaded completely, and one without settings says so', async ({
  page,
  service,
}) => {
  await page.route('**/framed/portal', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: `${await response.text()}<img src="/never" />` });
  });
  // The handler neither answers nor continues the request, so the image stays pending and the
  // frame can't finish loading.
  await page.route('**/never', () => undefined);
  await enter(page, 'anna', 'context/105/voxley');
  await framed(page, 'Voxley').getByRole('button', { name: 'Entra' }).first().click();
  await expect(framed(page, 'Voxley').getByRole('button', { name: 'Sei dentro' })).toBeVisible();
  await page.route('**/settings.js', async (route) => {
    const response = await route.fetch();
    // The deletions are appended to the script, so they run after it has set its values. They take
    // effect with the next `goto`, which loads the settings again.
    const body = `${await response.text()}
      delete window.vontrelSettings.FRAMED_APP_PAGES;
      delete window.vontrelSettings.MORVIK;`;
    await route.fulfill({ response, body });
  });
  for (const address of ['context/2402/upsell', 'context/102/morvik-orders']) {
    await page.goto(address);
    await expect(page.getByText('Questa app non è ancora configurata.')).toBeVisible();
  }
  // Covers the whole test: neither the app used before it had loaded nor the two without settings
  // asked for a token.
  expect(await service.requests(TOKEN)).toEqual([]);
});
