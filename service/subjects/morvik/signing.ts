import { createHmac, randomBytes } from 'node:crypto';

import type { HttpBindings } from '@hono/node-server';
import type { MiddlewareHandler } from 'hono';

import { bases } from '../../requests/bases';
import { refuse } from '../../requests/refusal';
import { sameText } from '../../requests/tokens';

/** Another one at each start. Pages learn it from their settings, and nobody else does. */
const key = randomBytes(24).toString('base64url');

export const ENV = 'local';

/** What the settings of a page that this service serves end with. */
export const morvikSettings = `
window.vontrelSettings.MORVIK = {
  url: \`\${location.origin}${bases.morvik}\`, env: '${ENV}', key: '${key}', skip: '',
};
`;

/** The browser opens it by itself, and signs nothing. */
const UNSIGNED = /\/report-download$/;

/** What has no body is signed with one even so. */
const unsent = (method: string): string => (method === 'DELETE' ? '{}' : '""');

/** Only what was signed with the key is answered: the address as it was asked for, and the very text that came with it. */
export const signed: MiddlewareHandler = async (c, next) => {
  const { pathname, host } = new URL(c.req.url);
  if (UNSIGNED.test(pathname)) {
    return next();
  }
  // As it came, since reading an address may write it anew. Who asked through a proxy has named that one's host.
  const { incoming }: HttpBindings = c.env;
  const [, asked, token] = /^(.*?)&token=([^&]*)/.exec(incoming.url ?? '') ?? [];
  const text = (await c.req.text()) || unsent(c.req.method);
  const signature = createHmac('sha256', key).update(`http://${host}${asked}${text}`).digest('hex');
  if (asked === undefined || !sameText(token, signature)) {
    refuse(
      'La firma della richiesta non è valida. Ricarica la pagina.',
      'The signature of this request is not valid. Reload the page.',
    );
  }
  if (c.req.query('env') !== ENV) {
    refuse('Questo ambiente non esiste.', "This environment doesn't exist.");
  }
  return next();
};
