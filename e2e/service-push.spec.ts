/*
 * Follows messages from their writer to the devices registered for push. A device is registered
 * either with a `firebase` request or along with a mobile login, and `service.pushes` then returns
 * what was sent to its id. The tests write as one user and compare the devices of the others,
 * including those that must stay silent.
 */
import { test } from './callers';
import { expect } from './fixtures';

/** A new id for each test, because devices stay registered after a reset. */
const device = (name: string) => `${name}-${Math.random()}`;

test('sends new messages and replies as push notifications to all devices of their readers', async ({
  service,
  request,
  main,
  signedIn,
}) => {
  const [anna, bruno, carla] = [await signedIn('anna'), await signedIn('bruno'), await signedIn('carla')];
  const [browser, phone, writer, guest] = ['browser', 'phone', 'writer', 'guest'].map(device);
  for (const { caller, id } of [
    { caller: anna, id: browser },
    { caller: bruno, id: writer },
    { caller: carla, id: guest },
  ]) {
    await caller.ask('POST', 'firebase', { registration_id: id, device_type: 'BROWSER' });
  }
  const login = { username: 'anna@vontrel.example', password: 'demo', registration_id: phone };
  await request.post(`${main}login-mobile`, { data: login });
  // Both listeners use the same browser id, like two windows of one browser.
  const windows = [await anna.listen(`push-${browser}`), await anna.listen(`push-${browser}`)];

  const { groups } = await bruno.ask('GET', 'context/211/groups?active=true');
  const members = groups.filter(
    ({ name }: { name: string }) => name === 'Membri' || name === 'Amministratori',
  );
  // The text is long and has a line break, extra spaces and tags. In the push, white space shrinks
  // to single spaces, the tags stay as plain text, and the end is cut off with an ellipsis.
  const content = `R&D <b>50%</b>\n  più ${'legno '.repeat(40)}`;
  const [{ id }] = await bruno.update('insert-msg', { objid: 211, to: members, content });
  await anna.update('reply-msg', { msgid: id, content: 'Va bene @mail' });

  const title = expect.stringMatching(/^Bruno Marchetti, /);
  const message = expect.stringMatching(/^R&D <b>50%<\/b> più (legno )+legno…$/);
  expect(await service.pushes(browser)).toEqual([{ data: { title, message } }]);
  expect(await service.pushes(phone)).toEqual([
    { message, additionalData: { titleMobile: title, type: 'new-message' } },
  ]);
  expect(await service.pushes(writer)).toEqual([
    { data: { title: expect.stringMatching(/^Anna Ferri, /), message: 'Va bene' } },
  ]);
  expect(await service.pushes(guest)).toEqual([]);
  // Joined together, the two windows hold one notification, so only one of them was told.
  await expect.poll(() => windows.flat()).toEqual([{ data: { title, message } }]);
});

test('a device gets the notifications of its last user only, until they sign out', async ({
  service,
  signedIn,
}) => {
  const [anna, bruno, carla] = [await signedIn('anna'), await signedIn('bruno'), await signedIn('carla')];
  const shared = { registration_id: device('shared'), device_type: 'BROWSER' };
  const pushed = async () => (await service.pushes(shared.registration_id)).length;
  await anna.ask('POST', 'firebase', shared);
  await carla.ask('POST', 'firebase', shared);
  // This request has no effect, because the device belongs to Carla now.
  await anna.ask('POST', 'logout', shared);
  await bruno.write(211, 'Per tutti');
  // One push shows two things: the device wasn't served once for each of its users, and the first
  // user's sign-out didn't unregister it.
  expect(await pushed()).toBe(1);
  await carla.ask('POST', 'logout', shared);
  await bruno.write(211, 'Ancora per tutti');
  // The count includes the earlier push, so an unchanged 1 means that nothing more was sent.
  expect(await pushed()).toBe(1);
});
