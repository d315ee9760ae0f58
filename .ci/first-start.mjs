import { spawn } from 'node:child_process';

const MINUTE = 60_000;

/** What a newcomer does first: the client has to be there, and to go along when npm is ended. */
const npm = spawn('npm', ['start'], {
  // Any free port.
  env: { ...process.env, PORT: '0' },
  stdio: ['ignore', 'pipe', 'inherit'],
  detached: true,
});
const ended = new Promise((resolve) => npm.on('close', resolve));
setTimeout(() => fail('no client after ten minutes'), 10 * MINUTE).unref();
process.on('SIGINT', () => fail('interrupted'));
process.on('SIGTERM', () => fail('interrupted'));

try {
  const address = await Promise.race([printedAddress(), ended.then(() => undefined)]);
  if (!address) {
    throw new Error('it ended by itself');
  }
  const page = await read(`${address}public/login`, 'text/html');
  const script = /<script src="(main-[^"]+)"/.exec(page)?.[1];
  await read(address + script, 'text/javascript');
  npm.kill('SIGKILL');
  setTimeout(() => fail('the server outlives npm'), MINUTE / 2).unref();
  // Comes when the last process that could still write has ended.
  await ended;
} catch (error) {
  fail(error.message);
}

function printedAddress() {
  return new Promise((resolve) => {
    let text = '';
    npm.stdout.on('data', (part) => {
      process.stdout.write(part);
      text += part;
      const found = /http:\/\/localhost:\d+\/app\//.exec(text);
      if (found) {
        resolve(found[0]);
      }
    });
  });
}

async function read(address, type) {
  const reply = await fetch(address);
  if (!reply.ok || !reply.headers.get('Content-Type')?.startsWith(type)) {
    throw new Error(`${address} answers ${reply.status}, ${reply.headers.get('Content-Type')}`);
  }
  return reply.text();
}

function fail(reason) {
  console.error(`npm start: ${reason}`);
  try {
    process.kill(-npm.pid, 'SIGKILL');
  } catch {
    // All of it has ended already.
  }
  process.exit(1);
}
