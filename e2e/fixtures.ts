import { spawn } from 'node:child_process';

import { Locator, Page, Request, test as base, expect } from '@playwright/test';

import type { ContentItem } from '../src/contract/attachments';
import type { SingleContent } from '../src/contract/messages';
import { pressCalmly } from './calm-hand';
import { factoryDays } from './factory-days';
import { collectErrors } from './page-errors';

export { expect };

/** Matches the URLs of a path of the service, in which "*" is any one segment. */
export const addressOf = (path = '*'): RegExp => new RegExp(`/${path.replaceAll('*', '[^/]+')}([?]|$)`);

/** A request as the local service has logged it. */
interface LoggedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  body: Record<string, unknown>;
  headers: Record<string, string>;
  status: number;
}

/** Controls the local service that a test runs against: how it answers, what it has received. */
export class Service {
  /** Patterns for the URLs of requests that a test has made fail. */
  private failing: RegExp[] = [];

  constructor(readonly address: string) {}

  /** Changes the answers to the matching requests from now on, for example `{path: 'logout', status: 500}`. */
  async answer(effect: { path?: string; [effect: string]: unknown }): Promise<void> {
    if (effect['status'] || effect['drop']) {
      this.failing.push(addressOf(effect.path));
    }
    await this.post('switch', effect);
  }

  /** Whether `answer` has made requests to this URL fail. */
  fails(address: string): boolean {
    return this.failing.some((pattern) => pattern.test(address));
  }

  /**
   * While `act` runs, the service uses the other value formats that it is allowed to send: flags as `true`, numbers as
   * text, empty values as `null`.
   */
  async loosely<Result>(act: () => Promise<Result>): Promise<Result> {
    const switched = ['main', 'training', 'morvik'].map((base) => this.post('switch', { base, loose: true }));
    const switches = (await Promise.all(switched)) as { id: number }[];
    const result = await act();
    await Promise.all(
      switches.map(({ id }) => fetch(`${this.address}/local/switch/${id}`, { method: 'DELETE' })),
    );
    return result;
  }

  async requests(path: string | RegExp): Promise<LoggedRequest[]> {
    const reply = await fetch(`${this.address}/local/requests`);
    const isWanted = (noted: LoggedRequest) =>
      path instanceof RegExp ? path.test(noted.path) : path === noted.path;
    return ((await reply.json()) as LoggedRequest[]).filter(isWanted);
  }

  /** Payloads of the push notifications sent to a device since the last reset. */
  async pushes(registration: string): Promise<object[]> {
    const reply = await fetch(`${this.address}/local/pushes`);
    const all = (await reply.json()) as { registration_id: string; payload: object }[];
    return all.filter((push) => push.registration_id === registration).map(({ payload }) => payload);
  }

  /** Replaces the client on the server by another build, whose files have other names. */
  async release(): Promise<void> {
    await this.post('release', { build: 'development' });
  }

  async reset(): Promise<void> {
    this.failing = [];
    await this.post('reset', {});
  }

  private async post(path: string, body: object): Promise<unknown> {
    const reply = await fetch(`${this.address}/local/${path}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
    expect(reply.ok).toBe(true);
    return reply.json();
  }
}

interface Fixtures {
  reset: void;
  /**
   * A test fails if one of its pages throws an uncaught error or writes an error to the console. Call this for each error
   * that belongs to the test.
   */
  expectError: (text: RegExp) => void;
  /** A page in a second browser context, without any stored data of the client. */
  elsewhere: Page;
}

/** Each worker has its own local service, so that a test can change its answers without disturbing others. */
export const test = base.extend<Fixtures, { service: Service }>({
  service: [
    async ({}, use) => {
      // The service has to send its own time zone wherever it runs, so its process gets another one.
      const env = { ...globalThis.process.env, PORT: '0', TZ: 'Asia/Tokyo' };
      const process = spawn('node', ['dist/service.mjs'], { env });
      const address = await new Promise<string>((resolve, reject) => {
        process.stdout.on('data', (text) => {
          const found = /http:\/\/localhost:\d+/.exec(String(text));
          if (found) {
            resolve(found[0]);
          }
        });
        process.stderr.on('data', (text) => reject(new Error(String(text))));
      });
      await use(new Service(address));
      process.kill();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ service }, use) => use(`${service.address}/app/`),
  reset: [
    async ({ service }, use) => {
      await service.reset();
      await use();
    },
    { auto: true },
  ],
  expectError: [
    async ({ browser, service }, use) => {
      const expected: RegExp[] = [];
      const { errors, stop } = collectErrors(browser, (address) => service.fails(address));
      await use((text) => expected.push(text));
      stop();
      expect(errors.filter((error) => !expected.some((text) => text.test(error)))).toEqual([]);
    },
    { auto: true },
  ],
  // A new page for each test: the history of a page isn't cleared when the browser context is emptied.
  page: async ({ context }, use) => {
    const used = context.pages();
    const page = await context.newPage();
    await pressCalmly(page);
    await Promise.all(used.map(close));
    await use(page);
    // The reused context keeps the client's cached files only if no page is open. That saves more time than anything
    // else.
    await Promise.all(context.pages().map(close));
  },
  // Closed after the test, or the page would go on sending requests during the next one.
  elsewhere: async ({ browser, baseURL, locale, timezoneId }, use) => {
    const page = await browser.newPage({ baseURL, locale, timezoneId });
    await use(page);
    await close(page);
  },
});

/**
 * Closes a page. Chromium forgets to do that if the page begins to reload at this moment, as it does after signing out, so
 * it is told twice.
 */
async function close(page: Page): Promise<void> {
  // Fails if the page is closing already.
  const browser = await page
    .context()
    .newCDPSession(page)
    .catch(() => undefined);
  const repeated = setTimeout(() => void browser?.send('Page.close').catch(() => undefined), 2000);
  await page.close();
  clearTimeout(repeated);
}

export async function signIn(page: Page, name: string, address = 'public/login'): Promise<void> {
  await page.goto(address);
  await signInHere(page, name);
}

/** Fills in and sends the login form of the open page. What opens next depends on what the user had opened before. */
export async function submitLogin(page: Page, name: string, password = 'demo'): Promise<void> {
  // First the field that only the login form has: the page that it is about to replace may ask for an email address, too.
  await page.locator('[autocomplete=current-password]').fill(password);
  await page.getByLabel(/email/i).fill(`${name}@vontrel.example`);
  await page.keyboard.press('Enter');
}

/** Signs in on the open login page, which leads to the home page. */
export async function signInHere(page: Page, name: string): Promise<void> {
  await submitLogin(page, name);
  await expect(page.getByRole('heading', { name: new RegExp(name, 'i') })).toBeVisible();
}

/** By user: the content of `localStorage` after their first sign-in, and the session key that it contains. */
const sessions = new Map<string, { stored: string; key: string }>();

/** Opens a URL as a signed-in user, in a new session. Only a user's first call goes through the login page. */
export async function enter(page: Page, name: string, address = ''): Promise<void> {
  const before = sessions.get(name);
  if (before) {
    const data = { username: `${name}@vontrel.example`, password: 'demo' };
    const reply = await page.request.post('../server/web/login-mobile', { data });
    const { authToken } = await reply.json();
    await page.addInitScript(
      (items) => {
        try {
          if (localStorage.length === 0) {
            Object.assign(localStorage, items);
          }
        } catch {
          // Runs in empty pages and in the frames of other sites too, which have no storage.
        }
      },
      JSON.parse(before.stored.replaceAll(before.key, authToken[0])),
    );
  } else {
    await signIn(page, name);
    const [stored, keys] = await page.evaluate((today) => {
      // Keeps the "Morvik" apps on the day that the tests refer to, even if midnight passes while they run.
      localStorage['morvikFilterDate'] = today;
      return [JSON.stringify(localStorage), localStorage['authToken']];
    }, factoryDays.today);
    // `authToken` holds the session key, followed by the id of its user.
    const [key] = keys.split(',');
    sessions.set(name, { stored, key });
  }
  await page.goto(address);
  if (address.startsWith('../development/')) {
    await waitForShowcase(page);
  }
}

/**
 * Waits for the showcase. Its development build loads hundreds of files, which takes a busy machine longer than other
 * pages.
 */
export const waitForShowcase = (page: Page): Promise<void> => page.locator('vn-showcase').waitFor();

/** Browsers tell a page that the user has gone to another window, but not in tests. */
export const leaveWindow = (page: Page): Promise<boolean> =>
  page.evaluate(() => window.dispatchEvent(new Event('blur')));

/** Navigates within the page, as a click on a link does, without reloading the client. */
export async function follow(page: Page, address: string): Promise<void> {
  await page.evaluate((address) => {
    history.pushState(null, '', new URL(address, document.baseURI));
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
}

/** Whether a request has this action and method. Many requests share a URL and differ in the `action` of their body. */
export const isMatching = (
  request: Request,
  { action, method }: { action?: string; method?: string },
): boolean =>
  (!method || request.method() === method) && (!action || request.postDataJSON()?.action === action);

/** Holds back the next matching request. The returned function releases it and waits for its response. */
export async function hold(
  page: Page,
  address: string | RegExp,
  action?: string,
  method?: string,
): Promise<() => Promise<void>> {
  let release = () => undefined as void;
  const released = new Promise<void>((resolve) => (release = resolve));
  let held: Request | undefined;
  await page.route(address, async (route) => {
    const request = route.request();
    if (!held && isMatching(request, { action, method })) {
      held = request;
      await released;
    }
    await route.continue();
  });
  return async () => {
    const answer = page.waitForResponse((response) => response.request() === held);
    release();
    await (await answer).finished();
  };
}

/**
 * Like `hold`, while the user signs in again: until the returned function is called, it holds back the request, or only its
 * response if the request `mayArrive`.
 */
export async function holdBack(
  page: Page,
  { path, ...request }: { path: string; action?: string; method?: string },
  mayArrive: boolean,
): Promise<() => Promise<void>> {
  const sessionKey = () => page.evaluate(() => localStorage['authToken'].split(',')[0]);
  const key = await sessionKey();
  let release!: (newKey: string) => void;
  const released = new Promise<string>((resolve) => (release = resolve));
  let isHeld = false;
  await page.route(addressOf(path), async (route) => {
    if (isHeld || !isMatching(route.request(), request)) {
      return route.fallback();
    }
    isHeld = true;
    const response = mayArrive ? await route.fetch() : undefined;
    const newKey = await released;
    // The old session is over by now. The service had accepted the request before.
    const headers = JSON.parse(JSON.stringify(route.request().headers()).replaceAll(key, newKey));
    await (response ? route.fulfill({ response }) : route.continue({ headers }));
  });
  return async () => release(await sessionKey());
}

/**
 * Lets the next matching request reach the service, then loses its response and breaks all later requests, but not before
 * `until`. The returned function repairs the connection.
 */
export async function breakConnection(
  page: Page,
  address: RegExp,
  request: { action?: string; method?: string },
  until?: Promise<unknown>,
): Promise<() => Promise<void>> {
  let isBroken = false;
  await page.route(/./, async (route) => {
    if (!isBroken && address.test(route.request().url()) && isMatching(route.request(), request)) {
      await route.fetch();
      await until;
      isBroken = true;
    }
    await (isBroken ? route.abort() : route.fallback());
  });
  return () => page.unroute(/./);
}

/** Changes the attachments of a message in the response that the viewer gets. */
export async function changeAttachments(
  page: Page,
  address: string,
  change: (items: ContentItem[]) => Partial<ContentItem>[],
): Promise<void> {
  await page.route(address, async (route) => {
    if (route.request().postDataJSON().action !== 'get-single-content') {
      return route.fallback();
    }
    const response = await route.fetch();
    const { attachments, ...message }: SingleContent = await response.json();
    await route.fulfill({ response, json: { ...message, attachments: change(attachments) } });
  });
}

/** Runs in a page: from then on, the browser stores nothing more. */
export function fillDisk(): void {
  Storage.prototype.setItem = () => {
    throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
  };
}

/** Opens the menu behind the user's name, with language, settings and sign-out. */
export async function openUserMenu(page: Pick<Page, 'getByRole'>): Promise<Locator> {
  const name = /^\w+ [A-Z]\./;
  await page.getByRole('banner').getByRole('button', { name }).click();
  return page.getByRole('dialog', { name });
}

export async function signOut(page: Pick<Page, 'getByRole'>): Promise<void> {
  await (await openUserMenu(page)).getByRole('link', { name: 'Esci' }).click();
}

/** Signs out although there are unsent texts, which the client asks about. */
export async function signOutAndLose(page: Pick<Page, 'getByRole'>): Promise<void> {
  await signOut(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Esci' }).click();
}

export const dialog = (page: Page): Locator => page.getByRole('dialog');

/**
 * Opens a tab and waits until it is selected, so that the content of the previous tab can't be mistaken for its own.
 */
export async function showTab(within: Pick<Page, 'getByRole'>, name: string): Promise<void> {
  await within.getByRole('tab', { name, exact: true }).click();
  await expect(within.getByRole('tab', { name, exact: true, selected: true })).toBeVisible();
}

/** Moves the focus to a control with the Tab key. */
export async function reach(control: Locator, step: 'Tab' | 'Shift+Tab' = 'Tab'): Promise<void> {
  await expect(control).toBeEnabled();
  const isReached = () => control.evaluate((element) => element === document.activeElement);
  for (let steps = 0; steps < 50 && !(await isReached()); steps += 1) {
    await control.page().keyboard.press(step);
  }
  await expect(control).toBeFocused();
}

/** Moves the focus to a control with the Tab key, and presses Enter. */
export async function press(control: Locator, step?: 'Tab' | 'Shift+Tab'): Promise<void> {
  await reach(control, step);
  await control.page().keyboard.press('Enter');
}

/** Chooses files in the browser's own dialog, which the button opens. */
export async function chooseFiles(
  button: Locator,
  files: Parameters<Locator['setInputFiles']>[0],
): Promise<void> {
  const chooser = button.page().waitForEvent('filechooser');
  // By the time that this is done, the browser has been told to report its dialog.
  await button.hover();
  await button.click();
  await (await chooser).setFiles(files);
}
