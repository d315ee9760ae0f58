/*
 * Serves a full-window player page with a stored film and its poster. A large play button covers
 * the video until it first plays; then the native controls take over. The id from the path merely
 * becomes the page title.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';

import { stored } from '../pictures/addresses';

/** Simulated external video player. It plays the same film for every id. */
export const filmPlayer = new Hono();

// The script never hides the button itself. Playing sets the controls attribute, and the style
// rule for a button right after video[controls] hides it, so the two elements have to stay
// neighbours. Nothing removes the attribute again: after a pause the native controls remain, and
// the button returns on a reload.
filmPlayer.get('/:id', (c) =>
  c.html(
    html`<!doctype html>
      <html lang="it">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>${c.req.param('id')}</title>
        <style>
          html,
          body {
            height: 100%;
            margin: 0;
            background: #000;
          }
          video {
            display: block;
            width: 100%;
            height: 100%;
          }
          button {
            position: absolute;
            inset: 0;
            border: 0;
            background: rgb(0 0 0 / 0.2);
            cursor: pointer;
          }
          svg {
            width: clamp(4rem, 14vmin, 7rem);
            border-radius: 50%;
            background: rgb(0 0 0 / 0.65);
          }
          button:is(:hover, :focus-visible) svg {
            background: #c62828;
          }
          video[controls] + button {
            display: none;
          }
        </style>
        <video
          src="${stored('cassetto.mp4')}"
          poster="${stored('cassetto.jpg')}"
          preload="metadata"
          playsinline
        ></video>
        <button aria-label="Riproduci / Play">
          <svg viewBox="0 0 24 24" fill="#fff"><path d="M9 6.5v11l9-5.5Z" /></svg>
        </button>
        <script>
          const film = document.querySelector('video');
          document.querySelector('button').onclick = () => film.play();
          film.onplay = () => (film.controls = true);
        </script>
      </html>`,
  ),
);
