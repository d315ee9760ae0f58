import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout } from 'node:timers/promises';

import { endWithNpm, install } from './setup.mjs';
import { digest } from './up-to-date.mjs';

/** The folders that the local service is built from. */
const SERVICE_SOURCES = ['service', 'src/contract'];
/** Exit code of the local service if another program uses its port. */
const PORT_TAKEN = 2;

endWithNpm();
install();
const port = Number(process.env['PORT'] || 4200);
const SERVICE_PORT = String(port + 1);

// Listens on 127.0.0.1, because the phone shell and the framed apps are opened at that address, not at `localhost`.
const client = start(
  ['node_modules/@angular/cli/bin/ng.js', 'serve', '--host', '127.0.0.1', '--port', String(port)],
  { SERVICE_PORT },
);
client.on('exit', () => process.exit());
let service;
let serviceEnd;

// SIGKILL, because the Angular development server hangs when it is asked to shut down.
process.on('exit', () => [client, service].forEach((child) => child?.kill('SIGKILL')));
process.on('SIGTERM', () => process.exit());

for (let known = readCode(); ; known = await changeAfter(known)) {
  // The build prints its errors. Until they are corrected, the service stays as it was.
  if (spawnSync('node', ['service/build.mjs'], { stdio: 'inherit' }).status === 0) {
    await restartService();
  }
}

async function restartService() {
  service?.kill();
  // The next one needs its port.
  await serviceEnd;
  const isFirst = !service;
  service = start(['--enable-source-maps', 'dist/service.mjs'], {
    PORT: SERVICE_PORT,
    ...(isFirst ? { CLIENT_ADDRESS: `http://localhost:${port}/app/` } : { IS_RESTARTED: 'yes' }),
  });
  serviceEnd = once(service, 'exit');
  service.on('exit', (code) => {
    if (code === PORT_TAKEN) {
      process.exit(code);
    }
    if (code !== null) {
      console.error('The local service has failed. It starts again after the next change of its code.');
    }
  });
}

/**
 * Waits until the code of the service isn't the `known` one any more, and nothing else has changed for a moment. Up to
 * Node.js 22, `fs.watch` would miss files that an editor saves by replacing them.
 */
async function changeAfter(known) {
  for (let latest = known; ;) {
    await setTimeout(300);
    const now = readCode();
    if (now !== known && now === latest) {
      return now;
    }
    latest = now;
  }
}

function readCode() {
  try {
    return digest(SERVICE_SOURCES);
  } catch {
    // A file was deleted meanwhile. NaN equals nothing, so the code is read again.
    return NaN;
  }
}

function start(args, settings) {
  return spawn('node', args, { env: { ...process.env, ...settings }, stdio: 'inherit' });
}
