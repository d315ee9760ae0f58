/*
 * Creates the first thing of each kind while the service refuses to list the existing ones, so
 * that a failed list can't block creation. Each key of `lists` selects a deed that knows how to
 * open, fill in and send its form, and its value describes the list request to refuse. The test
 * ends by checking the log for that request.
 */
import { test } from './callers';
import { deeds } from './deeds/all';
import { addressOf, enter, expect } from './fixtures';

/** Requests that list what exists, by the deed that creates the first of its kind. */
const lists: Record<string, { base?: string; method?: string; path: string; action?: string }> = {
  'writing a message': { method: 'GET', path: 'messages' },
  'writing a reply': { path: 'message/messageUpdate', action: 'get-replies' },
  'creating a context': { method: 'GET', path: 'context' },
  'creating an Oxel': { path: 'place/update', action: 'list' },
  'creating a group': { method: 'GET', path: 'context/*/groups' },
  'inviting a person': { method: 'GET', path: 'context/*/invitations' },
  'creating a task schedule': { path: 'task/taskUpdate', action: 'get' },
  'creating a course': { path: 'context/*/store' },
  'creating a product': { path: 'context/*/store' },
  'creating an item of a product': { method: 'GET', path: 'context/*/simple-products' },
  'creating a training document': { method: 'GET', path: 'kmxdata/certificates' },
  'creating a document type': { method: 'GET', path: 'kmxdata/courses' },
  'creating a role': { method: 'GET', path: 'kmxdata/mansione' },
  'creating an attribute': { method: 'GET', path: 'kmxdata/designation' },
  'registering a work of art': { base: 'training', path: 'employees' },
  'creating a machine parameter': { method: 'GET', path: 'morvik/lenta/list/params' },
  'adding the costs of an article': { method: 'GET', path: 'morvik/list/cost-reporting' },
};

for (const [name, list] of Object.entries(lists)) {
  test(`${name} is possible although the service refuses to list what exists`, async ({ page, service }) => {
    // A key of `lists` has to equal the name of a deed exactly. Otherwise nothing is found and the
    // test fails here.
    const { address, open, field, complete, send, request } = deeds.find((deed) => deed.name === name)!;
    await page.setViewportSize({ width: 1100, height: 2000 });
    await service.answer({ ...list, refuse: { error: 'Non c’è ancora niente' } });
    await enter(page, 'anna', address);
    await open(page, '');
    await field!(page).fill('Il primo');
    await complete?.(page);
    // The wait begins before the click, or a quick answer could be missed. The typed text in the
    // body tells the creating request from others to the same path.
    const created = page.waitForResponse(
      (answer) =>
        addressOf(request.path).test(answer.url()) &&
        (answer.request().postData() ?? '').includes('Il primo'),
    );
    await send(page, '').click();
    expect(await (await created).json()).not.toHaveProperty('error');
    const isList = ({ method, path, body }: Awaited<ReturnType<typeof service.requests>>[number]) =>
      addressOf(list.path).test(`/${path}`) &&
      (!list.method || method === list.method) &&
      (!list.action || body['action'] === list.action);
    // Without such a request nothing would have been refused, and the test would prove nothing.
    expect((await service.requests(/./)).filter(isList)).not.toHaveLength(0);
  });
}
