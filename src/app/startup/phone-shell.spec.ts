/*
 * Clicks real links after connecting once to a fake shell, and counts the calls of its
 * `openWindow`, a mock that the cases share.
 */
import { expect, test, vi } from 'vitest';

import { PhoneShell, joinPhoneShell } from './phone-shell';

const openWindow = vi.fn();

joinPhoneShell(() => undefined);
// Must be set before `deviceready`, whose listener reads it. With iOS, no timer for the status bar
// is started.
window.phoneShell = {
  platform: 'iOS',
  openWindow,
  colourStatusBar: () => undefined,
} as unknown as PhoneShell;
document.dispatchEvent(new Event('deviceready'));

test.each([
  { link: 'in a menu, which stops clicks from bubbling', href: 'https://a.example/', opened: 1 },
  { link: 'that its view handles itself', href: 'https://a.example/', isTaken: true, opened: 0 },
  { link: 'within the client', href: '#/home', opened: 0 },
])('a link $link opens in the phone browser $opened times', ({ href, isTaken, opened }) => {
  document.body.innerHTML = `<div><a href="${href}"><b>Open</b></a></div>`;
  document.querySelector('div')!.addEventListener('click', (event) => event.stopPropagation());
  document.querySelector('a')!.addEventListener('click', (event) => isTaken && event.preventDefault());
  openWindow.mockClear();
  // Clicks the `<b>`, so the link has to be found from an element inside it.
  document.querySelector('b')!.click();
  expect(openWindow.mock.calls).toEqual(Array(opened).fill([href, '_system']));
});
