/*
 * Runs the page around the simulated phone: it loads the app into an `iframe`, gives its window a
 * phone shell, and switches between the app and the home screen. Pushes from the live connection
 * and from the form both enter at `arrive`. While the app is paused they become notifications.
 * Otherwise `handOver` passes them to the app's `listener`, or stores them in `early` until the
 * app calls `listen`.
 */
import { newRegistration, receivePushes } from '../push/receiving';
import { Background, Page } from './background';
import { element, listItem, textElement } from './elements';
import { SavedFiles } from './saved-files';
import { forget, keep, readKept } from './vault';

interface Push {
  message: string;
  additionalData: { titleMobile?: string; type?: string };
}

interface Listener {
  registered(id: string): void;
  received(push: Push): void;
}

const background = new Background();
const files = new SavedFiles();
const registration = register();

let listener: Listener | undefined;
/** Pushes that arrived before the app started to listen. */
const early: Push[] = [];

/** The app calls `joinPhone` at each start, before its other scripts run. */
Object.assign(window, { joinPhone });
// Loading starts only after `joinPhone` is set. The app calls it with `?.`, so a missing function
// would leave the app without a shell and raise no error.
element<HTMLIFrameElement>('app').src = 'app/';

function joinPhone(page: Page): void {
  // After a reload the former listener belongs to a window that is gone. Until the new one calls
  // `listen`, pushes collect in `early`.
  listener = undefined;
  background.takeOver(page);
  Object.assign(page, { phoneShell: shellFor(page) });
  page.addEventListener('load', () => page.document.dispatchEvent(new page.Event('deviceready')));
}

const shellFor = (page: Page) => ({
  platform: 'Android',
  openWindow: (address: string | URL = '', target?: string) => openFrom(page, address, target),
  colourStatusBar: (colour: string) => element('phone').style.setProperty('--status-bar', colour),
  credentials: {
    read: () => readKept('password'),
    keep: (password: string) => keep('password', password),
    forget: () => forget('password'),
  },
  files,
  push: {
    listen: (_settings: object, heard: Listener) => {
      listener = heard;
      void registration.then((id) => heard.registered(id));
      // `splice(0)` empties the list as it reads it, so a second `listen` doesn't get the same
      // pushes again. They arrive before `registered` is called, because `then` calls back later
      // even if the id is already known.
      early.splice(0).forEach((push) => heard.received(push));
    },
  },
});

async function register(): Promise<string> {
  const known = await readKept('registration');
  const id = known ?? (await newRegistration());
  await keep('registration', id);
  receivePushes(id, async (push) => {
    arrive(push as Push);
    // Keeps the subscription open; `false` would end it.
    return true;
  });
  return id;
}

function arrive(push: Push): void {
  if (background.isPaused) {
    notify(push);
  } else {
    handOver(push);
  }
}

function handOver(push: Push): void {
  if (listener) {
    listener.received(push);
  } else {
    early.push(push);
  }
}

function notify(push: Push): void {
  const button = document.createElement('button');
  button.append(
    textElement('strong', push.additionalData.titleMobile ?? 'Vontrel'),
    textElement('span', push.message),
  );
  listItem('notifications', button);
  button.addEventListener('click', () => {
    showApp();
    handOver(push);
  });
}

/** The phone has only one window. URLs for other windows are listed beside the phone instead. */
function openFrom(page: Page, address: string | URL, target?: string): null {
  // Relative addresses count from the app's base URL, not from this page's. An address that can't
  // be parsed throws here.
  const { href, protocol, host, pathname } = new URL(address, page.document.baseURI);
  if (target === '_self') {
    page.location.assign(href);
  } else {
    // Show no query string, since it may contain a session token. The link still includes it.
    const isPage = /^https?:$/.test(protocol);
    const link = textElement('a', isPage ? host + pathname : href);
    listItem('addresses', isPage ? Object.assign(link, { href, target: '_blank', rel: 'noreferrer' }) : link);
  }
  return null;
}

function showApp(): void {
  element('notifications').replaceChildren();
  // An inert element can't take the focus, so this has to come before `focus()`.
  setPaused(false);
  background.resume();
  element('app').focus();
}

function showHome(): void {
  background.pause();
  setPaused(true);
  element('icon').focus();
}

function setPaused(isPaused: boolean): void {
  element('home').hidden = !isPaused;
  element('app').inert = isPaused;
  element('phone').classList.toggle('paused', isPaused);
}

function showTime(): void {
  const now = new Date();
  const time = now.toLocaleTimeString(navigator.language, { timeStyle: 'short' });
  const day = now.toLocaleDateString(navigator.language, { weekday: 'long', day: 'numeric', month: 'long' });
  document.querySelectorAll('.time').forEach((place) => (place.textContent = time));
  document.querySelectorAll('.day').forEach((place) => (place.textContent = day));
}

element('home-button').addEventListener('click', () => background.isPaused || showHome());
element('icon').addEventListener('click', showApp);
element('push').addEventListener('submit', (event) => {
  event.preventDefault();
  const fields = new FormData(element<HTMLFormElement>('push'));
  const titleMobile = String(fields.get('title'));
  arrive({ message: String(fields.get('message')), additionalData: { titleMobile } });
});
showTime();
setInterval(showTime, 10_000);
