import { randomUUID } from 'node:crypto';

import { Hono } from 'hono';
import { cors } from 'hono/cors';

import { pageFile } from '../page-files';

/** Simulated provider of pushes to browsers and phones. Its script runs in pages of any origin. */
export const pushProvider = new Hono();

pushProvider.use(cors());
pushProvider.get('/provider.js', pageFile('provider.js'));
pushProvider.post('/registrations', (c) => c.text(randomUUID()));
