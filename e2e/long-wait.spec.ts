/*
 * Holds back the responses to slow requests and moves a fake clock forward, to check what the user
 * is told meanwhile and afterwards. For each action in `toasts`, the user closes the dialog, goes
 * to another page and learns the result there from a toast, first for a refused request and then
 * for a successful one. A payment is different: its user is asked to stay on the page.
 */
import { choosePlan, typeCard } from './buying';
import { test } from './callers';
import { deeds } from './deeds/all';
import { addressOf, dialog, enter, expect, follow, hold } from './fixtures';

/**
 * Name of what `prepare` sets up before the page opens. Moving and deleting act on it, so their
 * toasts end with it.
 */
const OLD = 'Prima: refused';
const WORDS = 'Una volta';

/** Actions for which the service may need minutes, and the toast after each. */
const toasts: Record<string, string> = {
  'creating an Oxel': `Salvato: ${WORDS}`,
  'deleting an Oxel': `Eliminato: ${OLD}`,
  'creating a context': `Salvato: ${WORDS}`,
  'moving a context': `Spostato: ${OLD}`,
  'deleting a context': `Eliminato: ${OLD}`,
  'creating a training document': 'Salvato: ',
};

for (const [name, toast] of Object.entries(toasts)) {
  test(`${name}: a user who doesn't wait for a long request learns its result on another page`, async ({
    page,
    service,
    signedIn,
  }) => {
    // The keys of `toasts` must equal the names in `deeds`. A key without a match makes its test
    // fail here.
    const { address, prepare, open, field, complete, send, request } = deeds.find(
      (one) => one.name === name,
    )!;
    const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
    await prepare?.(anna, OLD, bruno);
    // Installed before the page loads, so that the page's timers already run on the fake clock and
    // `runFor` can trigger them.
    await page.clock.install();
    await enter(page, 'anna', address);
    await service.answer({ ...request, refuse: { error: 'Non ora' }, times: 1 });

    for (const result of ['Non ora', toast]) {
      await open(page, OLD);
      // The form is filled in only for the attempt that is refused. The second attempt finds it as
      // the user left it, which is why the toast of a successful creation can contain `WORDS`.
      if (result === 'Non ora') {
        await field?.(page).fill(WORDS);
        await complete?.(page);
      }
      // Starts to listen before the click, or a quick request could be missed. The clock moves
      // only once the request is known to be on its way, so the eight seconds count as waiting for
      // the response.
      const isSent = page.waitForRequest(addressOf(request.path));
      const answer = await hold(page, addressOf(request.path), request.action, request.method);
      await send(page, OLD).click();
      await isSent;
      const progress = dialog(page).getByRole('status');
      await expect(progress).toContainText('...');
      await expect(progress).not.toContainText('più del solito');
      await page.clock.runFor(8000);
      await expect(progress).toContainText('più del solito. Puoi chiudere');
      await dialog(page).getByRole('button', { name: 'Chiudi' }).first().click();
      await expect(page.locator('dialog')).toHaveCount(0);

      // Until the response, the box can still be opened. Its deletion must not close the page that follows.
      if (prepare) {
        await page.locator('vn-box-card', { hasText: OLD }).getByRole('link').first().click();
        await expect(page.getByRole('heading', { name: OLD })).toBeVisible();
      }
      await follow(page, `profile/${bruno.user.id}`);
      const profile = page.getByRole('heading', { name: 'Bruno' });
      await expect(profile).toBeVisible();
      // Releases the response while the profile is open. The toast must appear there, and the
      // profile must stay, whether the request was refused or not.
      await answer();
      await expect(page.locator('vn-toasts')).toContainText(result);
      await expect(profile).toBeVisible();
      await follow(page, address);
    }
  });
}

test('a long payment asks the user to keep the page open', async ({ page }) => {
  await page.clock.install();
  await enter(page, 'anna', 'create-organization?cluster=pallido&org=21');
  await choosePlan(page);
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  await typeCard(page);
  const isSent = page.waitForRequest('**/stripe/payment-intent');
  const answer = await hold(page, '**/stripe/payment-intent');
  await page.getByRole('button', { name: 'Conferma', exact: true }).click();
  await isSent;
  // After the same eight seconds as above, the message asks to keep the page open instead of
  // offering to close it.
  await page.clock.runFor(8000);
  await expect(page.getByRole('status').filter({ hasText: 'Pagamento in corso' })).toContainText(
    'Tieni aperta questa pagina',
  );
  await answer();
  await expect(page.getByText('ID transazione')).toBeVisible();
});
