import { createHmac, randomBytes } from 'node:crypto';

import type { HttpBindings } from '@hono/node-server';
import type { MiddlewareHandler } from 'hono';

import { bases } from '../../requests/bases';
import { refuse } from '../../requests/refusal';
import { sameText } from '../../requests/tokens';

/** Changes at each start. Only pages that this service serves know the key, from their settings. */
const key = randomBytes(24).toString('base64url');

export const ENV = 'local';

/** Script that is appended to the settings of each page that this service serves. */
export const morvikSettings = `
window.vontrelSettings.MORVIK = {
  url: \`\${location.origin}${bases.morvik}\`, env: '${ENV}', key: '${key}', skip: '',
};
`;

/** The browser opens this URL as a plain link, without a signature. */
const UNSIGNED = /\/report-download$/;

/** Text that the client signs for a request without a body. */
const emptyBody = (method: string): string => (method === 'DELETE' ? '{}' : '""');

/** Refuses requests whose signature doesn't match their URL and body. */
export const signed: MiddlewareHandler = async (c, next) => {
  const { pathname, host } = new URL(c.req.url);
  if (UNSIGNED.test(pathname)) {
    return next();
  }
  // The client signs the text of the URL, so take it from Node's own request: parsing could change its encoding. `host`
  // is the one that the client used, even behind a proxy.
  const { incoming }: HttpBindings = c.env;
  const [, signedUrl, token] = /^(.*?)&token=([^&]*)/.exec(incoming.url ?? '') ?? [];
  const text = (await c.req.text()) || emptyBody(c.req.method);
  const signature = createHmac('sha256', key).update(`http://${host}${signedUrl}${text}`).digest('hex');
  if (signedUrl === undefined || !sameText(token, signature)) {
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
