import { install } from './setup.mjs';
import { spawn } from 'node:child_process';

install();
const port = Number(process.env['PORT'] || 4200);
const servicePort = String(port + 1);
process.env['SERVICE_PORT'] = servicePort;

const service = spawn('node', ['service/run.mjs'], { env: { ...process.env, PORT: servicePort }, stdio: 'inherit' });
const client = spawn('npx', ['ng', 'serve', '--port', String(port)], { stdio: 'inherit' });
for (const child of [service, client]) {
  child.on('exit', () => process.exit());
}
process.on('exit', () => {
  service.kill();
  client.kill();
});
