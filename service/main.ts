import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';

import { createAdaptorServer } from '@hono/node-server';

import { app } from './app';
import { acceptLiveConnections } from './live';
import { firstMessages } from './subjects/messages/first-data/messages';
import { people } from './subjects/people/data';

const port = Number(process.env['PORT'] || 4200);
const server = createAdaptorServer({ fetch: app.fetch }) as Server;

// 0 means no timeout. Closing an idle connection could break a request that a client is just sending on it.
server.keepAliveTimeout = 0;
acceptLiveConnections(server);
server.on('error', (error: NodeJS.ErrnoException) => {
  const taken = error.code === 'EADDRINUSE';
  console.error(
    taken ? `Port ${port} is taken. Choose another one, such as PORT=${port + 1}` : error.message,
  );
  // `npm run dev` ends with this code, but goes on after any other failure.
  process.exit(taken ? 2 : 1);
});
server.listen(port, '127.0.0.1', () => {
  if (process.env['IS_RESTARTED']) {
    console.log('The local service has started again, with its first data.');
  } else {
    tellAddress();
  }
  // The first messages take longest to generate. Do that now, while a browser is still opening, not during a request.
  firstMessages();
});

function tellAddress(): void {
  const { port } = server.address() as AddressInfo;
  const places =
    process.env['CLIENT_ADDRESS'] ??
    `http://localhost:${port}/app/
    on a phone     http://127.0.0.1:${port}/phone/
    in a company   http://localhost:${port}/company/`;
  const accounts = people.all.filter((person) => person.demo);
  console.log(`\n  Vontrel is at ${places}\n`);
  console.log('  Log in with the password "demo" as');
  for (const { email, demo } of accounts) {
    console.log(`    ${email.padEnd(28)}${demo}`);
  }
  console.log();
}
