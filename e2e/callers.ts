import { createHmac } from 'node:crypto';
import { runInNewContext } from 'node:vm';

import { APIRequestContext } from '@playwright/test';
import { WebSocket } from 'ws';

import type { Box } from '../src/contract/boxes';
import type { SessionUser } from '../src/contract/session';
import { expect, test as base } from './fixtures';

/** A signed-in user who sends requests to the service directly, without a page. */
export class Caller {
  constructor(
    readonly user: SessionUser,
    private readonly request: APIRequestContext,
    private readonly main: string,
  ) {}

  async ask(method: string, path: string, data?: object) {
    const headers = { Authentication: this.user.authToken.join(',') };
    const reply = await this.request.fetch(this.main + path, { method, data, headers });
    expect(reply.status(), path).toBe(200);
    return reply.json();
  }

  /** Sends a request to the training server with the token of a box's app. This server doesn't know users. */
  async askTraining(box: number, fid: string, path: string, data?: object) {
    const { extra_apps }: Box = await this.ask('POST', 'place/update', { action: 'get-this', objid: box });
    const { token, app_uid } = extra_apps.find((app) => app.fid === fid)!;
    const headers = { Authorization: `Bearer ${token}`, app_uid };
    const method = data ? 'POST' : 'GET';
    const address = new URL(`/training/${path}`, this.main).href;
    return (await this.request.fetch(address, { method, data, headers })).json();
  }

  /** Sends a request to the "Morvik" server with the token of a box's app: `askMorvik(102, 'GET', 'list/users')`. */
  async askMorvik(box: number, method: string, path: string, data?: object) {
    const { extra_apps }: Box = await this.ask('POST', 'place/update', { action: 'get-this', objid: box });
    const { token } = extra_apps.find(({ fid }) => fid === '17')!;
    const text = data && JSON.stringify(data);
    const headers = { Authorization: `Bearer ${token}`, ...(text && { 'Content-Type': 'application/json' }) };
    const address = await this.signedForMorvik(method, path, text);
    const reply = await this.request.fetch(address, { method, data: text, headers });
    expect(reply.status(), path).toBe(200);
    return reply.json();
  }

  /** Returns the URL of a request to the "Morvik" server, with the signature that the client would add. */
  async signedForMorvik(method: string, path: string, text?: string): Promise<string> {
    const { url, env, key } = await this.morvikSettings();
    const address = `${url}${path}${path.includes('?') ? '&' : '?'}env=${env}`;
    const signed = address + (text ?? (method === 'DELETE' ? '{}' : '""'));
    return `${address}&token=${createHmac('sha256', key).update(signed).digest('hex')}`;
  }

  /**
   * Settings of the "Morvik" server. The local service generates the key at each start and sends it only in
   * `settings.js`.
   */
  async morvikSettings(): Promise<Record<'url' | 'env' | 'key', string>> {
    const address = new URL('/app/settings.js', this.main);
    const window = { vontrelSettings: { MORVIK: { url: '', env: '', key: '' } } };
    runInNewContext(await (await this.request.get(address.href)).text(), { window, location: address });
    return window.vontrelSettings.MORVIK;
  }

  update(action: string, fields: object) {
    return this.ask('POST', 'message/messageUpdate', { action, ...fields });
  }

  /** Sends a message to all groups of a box, optionally with an attachment. */
  async write(objid: number, content: string, extracontent = '', extradata?: object): Promise<void> {
    const { groups } = await this.ask('GET', `context/${objid}/groups?active=true`);
    const message = { objid, to: groups, content, extracontent, extradata };
    expect(await this.update('insert-msg', message)).not.toHaveProperty('error');
  }

  /** Subscribes to a live channel, by default the user's own. The returned array grows with each event. */
  async listen(channel = this.user.user_channel): Promise<object[]> {
    const events: object[] = [];
    const { origin } = new URL(this.main);
    const socket = new WebSocket(`${origin.replace('http', 'ws')}/live/app/any-key`);
    const subscribed = new Promise<void>((resolve) => {
      socket.on('message', (text) => {
        const { event, data } = JSON.parse(String(text));
        if (event === 'app_event') {
          events.push(JSON.parse(data));
        } else if (event === 'pusher_internal:subscription_succeeded') {
          resolve();
        }
      });
    });
    const subscription = { event: 'pusher:subscribe', data: { channel } };
    socket.on('open', () => socket.send(JSON.stringify(subscription)));
    await subscribed;
    return events;
  }
}

/** `test` with `signedIn`, which signs a user in to the service without a page. */
export const test = base.extend<{ main: string; signedIn: (name: string) => Promise<Caller> }>({
  main: async ({ service }, use) => use(`${service.address}/server/web/`),
  signedIn: async ({ request, main }, use) =>
    use(async (name) => {
      const data = { username: `${name}@vontrel.example`, password: 'demo' };
      const reply = await request.post(`${main}login-mobile`, { data });
      return new Caller(await reply.json(), request, main);
    }),
});
