import { spawn } from 'node:child_process';

import { endWithNpm, install } from './setup.mjs';

endWithNpm();
install();
const port = Number(process.env['PORT'] || 4200);
const SERVICE_PORT = String(port + 1);
const CLIENT_ADDRESS = `http://localhost:${port}/app/`;

const children = [
  start(['service/run.mjs'], { PORT: SERVICE_PORT, CLIENT_ADDRESS }),
  // By its number: the phone, and the apps that run elsewhere, are at that name of this machine.
  start(['node_modules/@angular/cli/bin/ng.js', 'serve', '--host', '127.0.0.1', '--port', String(port)], {
    SERVICE_PORT,
  }),
];

// The live build begins to close at a milder word, and never gets there.
process.on('exit', () => children.forEach((child) => child.kill('SIGKILL')));
process.on('SIGTERM', () => process.exit());

function start(args, settings) {
  const child = spawn('node', args, { env: { ...process.env, ...settings }, stdio: 'inherit' });
  // Neither is of use without the other.
  child.on('exit', () => process.exit());
  return child;
}
