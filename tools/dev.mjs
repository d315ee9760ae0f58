import { spawn } from 'node:child_process';

import { install } from './setup.mjs';

install();
const port = Number(process.env['PORT'] || 4200);
const SERVICE_PORT = String(port + 1);
const CLIENT_ADDRESS = `http://localhost:${port}/app/`;

const children = [
  start(['node', 'service/run.mjs'], { PORT: SERVICE_PORT, CLIENT_ADDRESS }),
  start(['npx', 'ng', 'serve', '--port', String(port)], { SERVICE_PORT }),
];

function start([command, ...args], settings) {
  const child = spawn(command, args, { env: { ...process.env, ...settings }, stdio: 'inherit' });
  // Neither is of use without the other.
  child.on('exit', () => {
    children.forEach((other) => other.kill());
    process.exit();
  });
  return child;
}
