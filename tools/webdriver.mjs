import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

import { freePort } from './setup.mjs';

/**
 * WebDriver commands, with the request for WebKit's driver and the name for Firefox. Firefox understands them without a
 * driver.
 */
const commands = {
  act: ['POST', 'actions', 'WebDriver:PerformActions'],
  close: ['DELETE', 'window', 'WebDriver:CloseWindow'],
  enter: ['POST', 'window', 'WebDriver:SwitchToWindow'],
  find: ['POST', 'element', 'WebDriver:FindElement'],
  open: ['POST', 'url', 'WebDriver:Navigate'],
  picture: ['GET', 'screenshot', 'WebDriver:TakeScreenshot'],
  resize: ['POST', 'window/rect', 'WebDriver:SetWindowRect'],
  run: ['POST', 'execute/sync', 'WebDriver:ExecuteScript'],
  type: ['POST', 'element/:id/value', 'WebDriver:ElementSendKeys'],
  windows: ['GET', 'window/handles', 'WebDriver:GetWindowHandles'],
};

/** Starts Debian's Firefox. Returns a function that sends a command and resolves to its result. */
export async function firefox() {
  const profile = temporary('firefox');
  const settings = {
    'marionette.port': 0,
    // Blocks unwanted windows, as for users.
    'dom.disable_open_during_load': true,
    'intl.accept_languages': 'it',
  };
  const lines = Object.entries(settings).map(
    ([name, value]) => `user_pref("${name}", ${JSON.stringify(value)});`,
  );
  writeFileSync(`${profile}/user.js`, lines.join('\n'));
  start('firefox-esr', ['--marionette', '--headless', '--no-remote', '--profile', profile]);
  const portFile = `${profile}/MarionetteActivePort`;
  const port = await until(() => existsSync(portFile) && Number(readFileSync(portFile, 'utf8')));

  const answers = new Map();
  const socket = connect(port, '127.0.0.1');
  let received = Buffer.alloc(0);
  socket.on('data', (data) => {
    received = Buffer.concat([received, data]);
    for (;;) {
      // Each message follows its length, as in `16:[1,7,null,{...}]`.
      const start = received.indexOf(':') + 1;
      const end = start + Number(received.subarray(0, start - 1));
      if (start === 0 || received.length < end) {
        return;
      }
      const message = JSON.parse(received.subarray(start, end));
      received = received.subarray(end);
      // The first message is a greeting.
      if (Array.isArray(message)) {
        const [, id, error, result] = message;
        answers.get(id)(
          error ? Promise.reject(new Error(error.message)) : 'value' in result ? result.value : result,
        );
      }
    }
  });
  const send = (name, params = {}) =>
    new Promise((resolve) => {
      const id = answers.size + 1;
      answers.set(id, resolve);
      const message = JSON.stringify([0, id, name, params]);
      socket.write(`${Buffer.byteLength(message)}:${message}`);
    });
  await send('WebDriver:NewSession');
  return (command, params) => send(commands[command][2], params);
}

/** Starts the small browser of Debian's WebKitGTK, on a virtual screen. */
export async function webkit() {
  const port = await freePort();
  // Otherwise the toolbar makes windows at least 447 pixels wide.
  const looks = temporary('webkit');
  mkdirSync(`${looks}/gtk-3.0`);
  writeFileSync(`${looks}/gtk-3.0/gtk.css`, '* { min-width: 0; margin: 0; padding: 0; font-size: 1px }');
  const screen = ['-a', '-s', '-screen 0 1600x1400x24'];
  // WebKit takes its language from the system. In this one, which has none, the client is in Italian.
  const env = { XDG_CONFIG_HOME: looks, LC_ALL: 'C.UTF-8' };
  start('xvfb-run', [...screen, 'WebKitWebDriver', `--port=${port}`], env);

  const ask = async (method, path, params) => {
    const body = method === 'POST' ? JSON.stringify(params) : undefined;
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, { method, body });
    const { value } = await response.json();
    if (!response.ok) {
      throw new Error(value.message || value.error);
    }
    return value;
  };
  // By default, commands wait five minutes for a page that never finishes loading.
  const capabilities = { alwaysMatch: { timeouts: { pageLoad: 30_000 } } };
  const { sessionId } = await until(() => ask('POST', '', { capabilities }).catch(() => undefined));
  return (command, { id, ...params } = {}) => {
    const [method, path] = commands[command];
    return ask(method, `/${sessionId}/${path.replace(':id', id)}`, params);
  };
}

/** Creates a folder that is deleted when this process ends. */
function temporary(name) {
  const folder = mkdtempSync(join(tmpdir(), `${name}-`));
  // A browser that is just ending may still write into it.
  process.once('exit', () => rmSync(folder, { recursive: true, force: true, maxRetries: 10 }));
  return folder;
}

/** Runs a program, and all that it starts, until this process ends. */
export function start(program, args, env = {}) {
  const child = spawn(program, args, {
    stdio: 'ignore',
    detached: true,
    env: { ...process.env, TZ: 'Europe/Rome', ...env },
  });
  process.prependOnceListener('exit', () => child.exitCode === null && process.kill(-child.pid));
}

/** Calls `find` until it returns something, for at most 30 seconds. */
export async function until(find) {
  const end = Date.now() + 30_000;
  for (;;) {
    const found = await find();
    if (found) {
      return found;
    }
    if (Date.now() > end) {
      throw new Error('Nothing happened for 30 seconds.');
    }
    await pause(100);
  }
}
