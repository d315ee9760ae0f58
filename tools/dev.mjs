import { spawn } from 'node:child_process';

import { endWithNpm, install } from './setup.mjs';

endWithNpm();
install();
const port = Number(process.env['PORT'] || 4200);
const SERVICE_PORT = String(port + 1);
const CLIENT_ADDRESS = `http://localhost:${port}/app/`;

const children = [
  start(['service/run.mjs'], { PORT: SERVICE_PORT, CLIENT_ADDRESS }),
  // Listens on 127.0.0.1, because the phone shell and the framed apps are opened at that address, not at `localhost`.
  start(['node_modules/@angular/cli/bin/ng.js', 'serve', '--host', '127.0.0.1', '--port', String(port)], {
    SERVICE_PORT,
  }),
];

// SIGKILL, because the Angular development server hangs when it is asked to shut down.
process.on('exit', () => children.forEach((child) => child.kill('SIGKILL')));
process.on('SIGTERM', () => process.exit());

function start(args, settings) {
  const child = spawn('node', args, { env: { ...process.env, ...settings }, stdio: 'inherit' });
  // Ends both processes when one of them ends, since neither works alone.
  child.on('exit', () => process.exit());
  return child;
}
