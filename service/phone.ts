/*
 * Serves the simulated phone: its HTML page, the script and style sheet, and under `/app` the
 * client that the page shows in an `iframe`. The page is a constant, put together once when the
 * module loads. The client's settings get `SETTINGS` appended, whose code looks for `joinPhone` in
 * the parent window, where the page's script defines it. That script also finds its elements by
 * the ids in `page`, so both have to change together.
 */
import { mdiBatteryHigh, mdiSignal, mdiWifi } from '@mdi/js';
import { Hono } from 'hono';
import { html } from 'hono/html';

import { clientFiles } from './client-files';
import { pageFile } from './page-files';

/**
 * Appended to the client's `settings.js`. Without the phone page as its parent, the client runs without a phone shell.
 */
const SETTINGS = 'window.vontrelSettings.IS_PHONE_BUILD = true; parent.joinPhone?.(window);';

/** Simulated phone, with the client in an `iframe`. */
export const phone = new Hono();

phone.get('/', (c) => {
  const address = new URL(c.req.url);
  if (address.hostname === 'localhost') {
    // Browsers store data per host name: at 127.0.0.1 the phone shares none with the client at `localhost`.
    address.hostname = '127.0.0.1';
    // Only the host name changes, so port, path and query stay as requested. The new name no
    // longer matches the test above, so there is just one redirect.
    return c.redirect(String(address));
  }
  // `page` is declared further down, which works because this handler runs only after the whole
  // module has loaded.
  return c.html(page);
});
phone.get('/phone.js', pageFile('phone.js'));
phone.get('/phone.style.css', pageFile('phone.style.css'));
// This path and the page's base URL `/phone/` are absolute, so `phone` has to be mounted at
// `/phone`.
phone.route('/app', clientFiles('/phone/app/', SETTINGS));

/**
 * `html` marks its result as markup, so `page` can insert the icon without escaping it.
 */
const icon = (path: string) =>
  html`<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${path}" fill="currentColor" /></svg>`;

/**
 * The `iframe` has no source here. The script sets it once `joinPhone` is in place.
 */
const page = html`<!doctype html>
  <html lang="en">
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, viewport-fit=cover" />
    <title>Vontrel on a phone</title>
    <base href="/phone/" />
    <link rel="icon" href="app/icon.svg" type="image/svg+xml" />
    <link rel="stylesheet" href="phone.style.css" />
    <body>
      <section id="phone" aria-label="Phone">
        <header id="status-bar" aria-hidden="true">
          <span class="time"></span>${icon(mdiSignal)}${icon(mdiWifi)}${icon(mdiBatteryHigh)}
        </header>
        <div id="screen">
          <iframe id="app" title="Vontrel"></iframe>
          <section id="home" aria-label="Home screen" hidden>
            <p class="time"></p>
            <p class="day"></p>
            <ul id="notifications" aria-label="Notifications" aria-live="polite"></ul>
            <button type="button" id="icon"><img src="app/icon.svg" alt="" />Vontrel</button>
          </section>
        </div>
        <footer>
          <button type="button" id="home-button" aria-label="Home"></button>
          <a href="/phone/#controls">Controls</a>
        </footer>
      </section>
      <main id="controls">
        <h1>Vontrel on a phone</h1>
        <p>
          The bar at the bottom of the phone leaves the app and closes its connections. New messages then
          arrive as notifications. Tap one to open the app again.
        </p>
        <form id="push">
          <h2>Push a message</h2>
          <p>
            Messages from other people arrive by themselves. This one arrives at once, whoever is logged in.
          </p>
          <label>Title <input name="title" value="Bruno Marchetti" /></label>
          <label>Message <input name="message" value="Hai un minuto?" required /></label>
          <button>Push</button>
        </form>
        <section>
          <h2 id="saved">Saved files</h2>
          <ul id="files" aria-labelledby="saved"></ul>
          <p>Nothing yet.</p>
        </section>
        <section>
          <h2 id="opened">Opened outside the app</h2>
          <ul id="addresses" aria-labelledby="opened"></ul>
          <p>Nothing yet.</p>
        </section>
      </main>
      <script type="module" src="phone.js"></script>
    </body>
  </html>`;
