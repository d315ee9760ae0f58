import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

/** By command: the URL for WebKit's driver, and the name for Firefox, which takes the same commands without a driver. */
const commands = {
  open: ['POST', 'url', 'WebDriver:Navigate'],
  run: ['POST', 'execute/async', 'WebDriver:ExecuteAsyncScript'],
  act: ['POST', 'actions', 'WebDriver:PerformActions'],
  find: ['POST', 'element', 'WebDriver:FindElement'],
  type: ['POST', 'element/:id/value', 'WebDriver:ElementSendKeys'],
  resize: ['POST', 'window/rect', 'WebDriver:SetWindowRect'],
  windows: ['GET', 'window/handles', 'WebDriver:GetWindowHandles'],
  picture: ['GET', 'screenshot', 'WebDriver:TakeScreenshot'],
};

/** Starts Debian's Firefox. */
export async function firefox() {
  const profile = mkdtempSync(join(tmpdir(), 'firefox-'));
  const settings = {
    'marionette.port': 0,
    'intl.accept_languages': 'it-IT',
    'toolkit.legacyUserProfileCustomizations.stylesheets': true,
  };
  mkdirSync(`${profile}/chrome`);
  writeFileSync(`${profile}/chrome/userChrome.css`, ':root { min-width: 0 !important }');
  writeFileSync(
    `${profile}/user.js`,
    Object.entries(settings)
      .map(([name, value]) => `user_pref(${JSON.stringify(name)}, ${JSON.stringify(value)});\n`)
      .join(''),
  );
  const browser = spawn('firefox-esr', ['--marionette', '--headless', '--no-remote', '--profile', profile], {
    stdio: 'ignore',
  });
  const port = await until(() => {
    const file = `${profile}/MarionetteActivePort`;
    return existsSync(file) && Number(readFileSync(file, 'utf8'));
  });
  const socket = connect(port, '127.0.0.1');
  const answers = new Map();
  let received = Buffer.alloc(0);
  socket.on('data', (data) => {
    received = Buffer.concat([received, data]);
    for (;;) {
      // Each message begins with its length in bytes: 12:[1,1,null,{}]
      const colon = received.indexOf(':');
      const end = colon + 1 + Number(received.subarray(0, colon));
      if (colon < 0 || received.length < end) {
        return;
      }
      const message = JSON.parse(received.subarray(colon + 1, end));
      received = received.subarray(end);
      if (Array.isArray(message)) {
        const [, id, error, result] = message;
        answers.get(id)?.(error ? Promise.reject(new Error(error.message)) : (result?.value ?? result));
      }
    }
  });
  let sent = 0;
  const send = (name, params = {}) => {
    const message = JSON.stringify([0, ++sent, name, params]);
    socket.write(`${Buffer.byteLength(message)}:${message}`);
    return new Promise((resolve) => answers.set(sent, resolve));
  };
  await send('WebDriver:NewSession', { capabilities: { alwaysMatch: {} } });
  return {
    send: (command, params) => send(commands[command][2], params),
    close() {
      browser.once('exit', () => rmSync(profile, { recursive: true, force: true }));
      browser.kill();
    },
  };
}

/** Starts Debian's small browser for WebKitGTK, on a screen of its own. */
export async function webkit() {
  const port = 4445 + (process.pid % 1000);
  const looks = mkdtempSync(join(tmpdir(), 'webkit-'));
  mkdirSync(`${looks}/gtk-3.0`);
  writeFileSync(
    `${looks}/gtk-3.0/gtk.css`,
    '* { min-width: 0; padding: 0; margin: 0; border: 0; font-size: 1px }',
  );
  const driver = spawn(
    'xvfb-run',
    ['-a', '-s', '-screen 0 1600x1400x24', 'WebKitWebDriver', `--port=${port}`],
    {
      stdio: 'ignore',
      detached: true,
      env: { ...process.env, XDG_CONFIG_HOME: looks, LANG: 'it_IT.UTF-8', TZ: 'Europe/Rome' },
    },
  );
  process.once('exit', () => process.kill(-driver.pid));
  const ask = async (method, path, params) => {
    const body = method === 'POST' ? JSON.stringify(params ?? {}) : undefined;
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, { method, body });
    const { value } = await response.json();
    if (!response.ok) {
      throw new Error(value.message || value.error);
    }
    return value;
  };
  const { sessionId } = await until(() => ask('POST', '', { capabilities: {} }).catch(() => undefined));
  return {
    send(command, { id, ...params } = {}) {
      const [method, path] = commands[command];
      return ask(method, `/${sessionId}/${path.replace(':id', id)}`, params);
    },
    close() {},
  };
}

async function until(find) {
  for (let tries = 0; tries < 300; tries += 1) {
    const found = await find();
    if (found) {
      return found;
    }
    await pause(100);
  }
  throw new Error('The browser does not answer.');
}
