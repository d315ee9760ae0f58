import { spawn } from 'node:child_process';

import { Locator, Page, Request, test as base, expect } from '@playwright/test';

import type { ContentItem } from '../src/contract/attachments';
import type { SingleContent } from '../src/contract/messages';
import { factoryDays } from './factory-days';

export { expect };

/** A request that the service noted. */
interface Noted {
  method: string;
  path: string;
  query: Record<string, string>;
  body: Record<string, unknown>;
  headers: Record<string, string>;
  status: number;
}

/** The switches of the local service that a test is running against. */
export class Service {
  constructor(readonly address: string) {}

  /** From now on the service answers these requests as told: {path: 'logout', status: 500}. */
  async answer(effect: Record<string, unknown>): Promise<void> {
    await this.post('switch', effect);
  }

  /** Meanwhile it answers in all the other forms that are allowed: flags as true, figures as texts, nothing as null. */
  async loosely<Result>(act: () => Promise<Result>): Promise<Result> {
    const switched = ['main', 'training', 'morvik'].map((base) => this.post('switch', { base, loose: true }));
    const switches = (await Promise.all(switched)) as { id: number }[];
    const result = await act();
    await Promise.all(
      switches.map(({ id }) => fetch(`${this.address}/local/switch/${id}`, { method: 'DELETE' })),
    );
    return result;
  }

  async requests(path: string | RegExp): Promise<Noted[]> {
    const reply = await fetch(`${this.address}/local/requests`);
    const isWanted = (noted: Noted) => (path instanceof RegExp ? path.test(noted.path) : path === noted.path);
    return ((await reply.json()) as Noted[]).filter(isWanted);
  }

  /** What was pushed to a device since the reset. */
  async pushes(registration: string): Promise<object[]> {
    const reply = await fetch(`${this.address}/local/pushes`);
    const all = (await reply.json()) as { registration_id: string; payload: object }[];
    return all.filter((push) => push.registration_id === registration).map(({ payload }) => payload);
  }

  async reset(): Promise<void> {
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

/**
 * Each worker has a service of its own, so that tests can bend it without meeting each other.
 * `elsewhere` is the browser of somebody else, which has nothing of the client yet.
 */
export const test = base.extend<{ reset: void; elsewhere: Page }, { service: Service }>({
  service: [
    async ({}, use) => {
      // Its machine may stand anywhere: what it tells is in the zone of the service all the same.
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
  // What a page holds by itself, such as its history, outlives the emptying of its context.
  page: async ({ context }, use) => {
    const used = context.pages();
    const page = await context.newPage();
    await Promise.all(used.map((page) => page.close()));
    await use(page);
    // Without an open page the context keeps the client's files, which saves more than all else.
    await Promise.all(context.pages().map((page) => page.close()));
  },
  // Closed with the test: a page that stays open goes on asking the service, in the middle of the next one.
  elsewhere: async ({ browser, baseURL, locale, timezoneId }, use) => {
    const page = await browser.newPage({ baseURL, locale, timezoneId });
    await use(page);
    await page.close();
  },
});

export async function signIn(page: Page, name: string, address = 'public/login'): Promise<void> {
  await page.goto(address);
  await page.getByLabel(/email/i).fill(`${name}@vontrel.example`);
  await page.getByLabel(/password/i).fill('demo');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: new RegExp(name, 'i') })).toBeVisible();
}

/** What a browser keeps of each user who signed in before, and the key of that session in it. */
const sessions = new Map<string, { stored: string; key: string }>();

/** Opens an address as somebody who has signed in, in a session of their own. */
export async function enter(page: Page, name: string, address = ''): Promise<void> {
  const before = sessions.get(name);
  if (before) {
    const data = { username: `${name}@vontrel.example`, password: 'demo' };
    const reply = await page.request.post('../server/web/login-mobile', { data });
    const { authToken } = await reply.json();
    await page.addInitScript(
      (items) => {
        if (localStorage.length === 0) {
          Object.assign(localStorage, items);
        }
      },
      JSON.parse(before.stored.replaceAll(before.key, authToken[0])),
    );
  } else {
    await signIn(page, name);
    const [stored, keys] = await page.evaluate((today) => {
      // "Morvik" goes on showing the day that the tests speak of when midnight passes among them.
      localStorage['morvikFilterDate'] = today;
      return [JSON.stringify(localStorage), localStorage['authToken']];
    }, factoryDays.today);
    // Behind it stands whose it is.
    const [key] = keys.split(',');
    sessions.set(name, { stored, key });
  }
  await page.goto(address);
  if (address.startsWith('../development/')) {
    await showcaseComes(page);
  }
}

/** In hundreds of files: a busy machine needs longer for them than for whatever else a test waits for. */
export const showcaseComes = (page: Page): Promise<void> => page.locator('vn-showcase').waitFor();

/** Goes on to an address within the page, as a link does. */
export async function follow(page: Page, address: string): Promise<void> {
  await page.evaluate((address) => {
    history.pushState(null, '', new URL(address, document.baseURI));
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
}

/** Whether a request is the one that is meant: several things are asked for at one address. */
const isAsked = (request: Request, { action, method }: { action?: string; method?: string }): boolean =>
  (!method || request.method() === method) && (!action || request.postDataJSON()?.action === action);

/** Answers the next such request only when it is told to, and waits until that has come. */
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
    if (!held && isAsked(request, { action, method })) {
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

/** The service does the next such thing. Its answer and all that follow get lost, until the line is mended. */
export async function breakLine(
  page: Page,
  address: RegExp,
  request: { action?: string; method?: string },
): Promise<() => Promise<void>> {
  let isBroken = false;
  await page.route(/./, async (route) => {
    if (!isBroken && address.test(route.request().url()) && isAsked(route.request(), request)) {
      await route.fetch();
      isBroken = true;
    }
    await (isBroken ? route.abort() : route.fallback());
  });
  return () => page.unroute(/./);
}

/** Changes what came with a message, on its way to the viewer. */
export async function changeItems(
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

/** What stands behind one's own name: the language, the settings, the way out. */
export async function openUserMenu(page: Pick<Page, 'getByRole'>): Promise<Locator> {
  const name = /^\w+ [A-Z]\./;
  await page.getByRole('banner').getByRole('button', { name }).click();
  return page.getByRole('dialog', { name });
}

export async function signOut(page: Pick<Page, 'getByRole'>): Promise<void> {
  await (await openUserMenu(page)).getByRole('link', { name: 'Esci' }).click();
}

export const dialog = (page: Page): Locator => page.getByRole('dialog');

/** Goes to a tab of a page or a dialog, until nothing there can be taken for that of the tab before. */
export async function showTab(within: Pick<Page, 'getByRole'>, name: string): Promise<void> {
  await within.getByRole('tab', { name, exact: true }).click();
  await expect(within.getByRole('tab', { name, exact: true, selected: true })).toBeVisible();
}

/** Goes to a control as somebody does who has no mouse. */
export async function reach(control: Locator, step: 'Tab' | 'Shift+Tab' = 'Tab'): Promise<void> {
  await expect(control).toBeEnabled();
  const isReached = () => control.evaluate((element) => element === document.activeElement);
  for (let steps = 0; steps < 50 && !(await isReached()); steps += 1) {
    await control.page().keyboard.press(step);
  }
  await expect(control).toBeFocused();
}

/** Goes to a control and uses it. */
export async function press(control: Locator, step?: 'Tab' | 'Shift+Tab'): Promise<void> {
  await reach(control, step);
  await control.page().keyboard.press('Enter');
}
