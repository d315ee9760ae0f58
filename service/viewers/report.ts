/*
 * Serves a report in two steps under one address. GET returns an empty page with styles and a
 * script, and POST returns the markup of the report in exchange for its token. The script waits
 * until the surrounding window sends a load message with the token, posts that token to its own
 * address and puts the received markup into the body. It then tells the surrounding window whether
 * this worked. All pages of the report arrive together, so switching between them needs no further
 * request.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';

import { refuse } from '../requests/refusal';
import { sameText, seal } from '../requests/tokens';
import { reportPages } from './report-pages';

/** Simulated service of business reports. The provider's client library shows it in a frame. */
export const report = new Hono();

/** Returns the content of a report, if the request body is its access token. */
report.post('/:id', async (c) => {
  const id = c.req.param('id');
  // The token is the whole body as plain text, just as the script below sends it. The result of
  // `refuse` isn't used, so it has to leave the handler by throwing. The script expects the
  // refusal as JSON with an `error` field.
  if (!sameText(await c.req.text(), seal(id))) {
    refuse(
      "L'accesso a questo report non è valido o è scaduto. Ricarica la pagina.",
      'Access to this report is not valid or has expired. Reload the page.',
    );
  }
  const pages = reportPages(id);
  // Index 0 is falsy, so only the first page starts without `hidden`. Pages and buttons must be in
  // the same order, because the script finds the page of a button by its index.
  const content = html`${pages.map(({ content }, index) => html`<main ${index ? 'hidden' : ''}>${content}</main>`)}
    <nav>
      ${pages.map(({ title }, index) => html`<button aria-pressed="${String(index === 0)}">${title}</button>`)}
    </nav>`;
  // Hono's `html` may return a promise or a string object. Awaiting and converting it covers both,
  // and gives JSON a plain string.
  return c.json({ content: String(await content) });
});

// This page is the same for every id and holds no figures, so it asks for no token. The script
// answers `/report/load` with 202 at once, before loading; the outcome follows as a separate
// `loaded` or `error` event with the `uid` of the request. Other requests get 404. Messages
// without a method are responses to such events and must stay unanswered. Clicks are handled on
// the window, since the buttons are only inserted later. `main[hidden]` needs its own style,
// because `display: grid` would otherwise keep hidden pages visible.
report.get('/:id', (c) =>
  c.html(
    html`<!doctype html>
      <html lang="it">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>Report</title>
        <style>
          body {
            display: flex;
            flex-direction: column;
            height: 100vh;
            margin: 0;
            font:
              0.875rem/1.4 system-ui,
              sans-serif;
            color: #37474f;
            background: #f3f5f5;
          }
          main {
            flex: 1;
            display: grid;
            align-content: start;
            gap: 1rem;
            padding: 1rem;
            overflow: auto;
          }
          main[hidden] {
            display: none;
          }
          dl,
          .wide {
            grid-column: 1 / -1;
          }
          dl {
            display: grid;
            grid-template-columns: repeat(auto-fit, minmax(8rem, 1fr));
            gap: 1rem;
            margin: 0;
          }
          dl div,
          figure {
            margin: 0;
            padding: 1rem;
            border-radius: 0.5rem;
            background: #fff;
          }
          dd {
            margin: 0;
            font-size: 1.75rem;
            font-weight: 600;
          }
          figcaption {
            margin-bottom: 1rem;
            font-weight: 600;
          }
          svg {
            display: block;
            width: 100%;
            overflow: visible;
            font-size: 0.8125rem;
            fill: #2f7377;
          }
          svg text {
            fill: #546e7a;
          }
          .rest {
            fill: #e4eaeb;
          }
          @media (min-width: 40rem) {
            main {
              grid-template-columns: 1fr 1fr;
            }
          }
          @media (max-width: 30rem) {
            svg {
              font-size: 0.6875rem;
            }
          }
          nav {
            display: flex;
            gap: 0.25rem;
            padding: 0.5rem 1rem;
            background: #fff;
          }
          nav button {
            padding: 0.5rem 1rem;
            border: 0;
            border-radius: 0.5rem;
            font: inherit;
            color: inherit;
            background: none;
            cursor: pointer;
          }
          nav [aria-pressed='true'] {
            font-weight: 600;
            background: #e4eaeb;
          }
        </style>
        <body></body>
        <script>
          // Messages between report and page imitate HTTP. A response has the id of its request, and no method.
          const answer = (question, statusCode) =>
            parent.postMessage({ statusCode, headers: { id: question.headers.id }, body: {} }, '*');

          const tell = (uid, event, body = {}) =>
            parent.postMessage(
              {
                method: 'POST',
                url: '/reports/' + uid + '/events/' + event,
                headers: { id: String(Math.random()) },
                body,
              },
              '*',
            );

          async function load({ headers: { uid }, body: { accessToken, settings } }) {
            const reply = await fetch(location.pathname, { method: 'POST', body: accessToken });
            const { error, content } = await reply.json();
            if (error) {
              return tell(uid, 'error', { message: 'LoadReportFailed', detailedMessage: error });
            }
            document.body.innerHTML = content;
            document.querySelector('nav').hidden = settings.panes?.pageNavigation?.visible === false;
            tell(uid, 'loaded');
          }

          addEventListener('message', ({ source, data }) => {
            if (source === parent && data.method) {
              const known = data.url === '/report/load';
              answer(data, known ? 202 : 404);
              if (known) {
                load(data);
              }
            }
          });

          addEventListener('click', ({ target }) => {
            const buttons = [...document.querySelectorAll('nav button')];
            if (buttons.includes(target)) {
              buttons.forEach((button) => button.setAttribute('aria-pressed', button === target));
              document
                .querySelectorAll('main')
                .forEach((page, index) => (page.hidden = buttons[index] !== target));
            }
          });
        </script>
      </html>`,
  ),
);
