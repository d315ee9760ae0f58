import { readFileSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { resolve } from 'node:path';

import { expect } from '@playwright/test';

import { freePort } from './setup.mjs';
import { firefox, start, until, webkit } from './webdriver.mjs';

/**
 * Uses the client as a user does in Firefox and in WebKit, the engine of Safari and of all browsers on iPhones. Needs
 * Debian's packages firefox-esr, webkit2gtk-driver and xvfb, and a build of the client.
 */

/** Keys, as WebDriver names them. */
const [TAB, ENTER, ESCAPE] = ['\uE004', '\uE007', '\uE00C'];

/** Finds the middle of a control by the beginning of its name, unless something covers it. Runs in the browser. */
function middleOf(name) {
  const controls = 'a[href], button, input, select, textarea, [contenteditable=true], [role=menuitem]';
  const nameOf = ({ ariaLabel, labels, innerText }) =>
    (ariaLabel ?? labels?.[0]?.innerText ?? innerText).trim();
  for (const control of document.querySelectorAll(controls)) {
    if (nameOf(control).startsWith(name) && !control.matches(':disabled, [aria-disabled=true]')) {
      control.scrollIntoView({ block: 'nearest', behavior: 'instant' });
      const { left, top, width, height } = control.getBoundingClientRect();
      const [x, y] = [left + width / 2, top + height / 2].map(Math.round);
      const hit = document.elementFromPoint(x, y);
      if (control.contains(hit) || hit?.closest('label')?.control === control) {
        return [x, y];
      }
    }
  }
  return null;
}

/** The hands and eyes of a user. */
class User {
  constructor(send, client) {
    this.send = send;
    this.client = client;
  }

  run(script, ...args) {
    return this.send('run', { script: `return (${script}).apply(null, arguments)`, args });
  }

  async open(address) {
    await this.send('open', { url: this.client + address });
  }

  /** Waits until a text is visible. */
  async see(text) {
    await until(() => this.run((text) => document.body.innerText.includes(text), text)).catch(() => {
      throw new Error(`"${text}" isn't there.`);
    });
  }

  /** Waits until a text is gone. */
  async miss(text) {
    await until(() => this.run((text) => !document.body.innerText.includes(text), text)).catch(() => {
      throw new Error(`"${text}" is still there.`);
    });
  }

  async click(name) {
    let before;
    // A control that still moves would be missed.
    const isAtRest = async () => {
      const place = await this.run(middleOf, name);
      const isSame = place && String(place) === before;
      before = String(place);
      return isSame && place;
    };
    const [x, y] = await until(isAtRest).catch(() => {
      throw new Error(`"${name}" can't be clicked.`);
    });
    await this.act('pointer', [
      // As slow as a hand: two quick clicks at one place would be a double click.
      { type: 'pointerMove', x, y, duration: 500 },
      { type: 'pointerDown', button: 0 },
      { type: 'pause', duration: 100 },
      { type: 'pointerUp', button: 0 },
    ]);
  }

  /** Types a text, or presses keys one after the other. */
  async type(text) {
    const keys = [...text].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value })));
    await this.act('key', keys);
  }

  async write(field, text) {
    await this.click(field);
    await this.type(text);
  }

  /** Chooses an option by typing its name, as one does by keyboard. */
  async choose(field, option) {
    await this.click(field);
    await this.type(option + ENTER);
  }

  async attach(file) {
    const input = { using: 'css selector', value: 'input[type=file]' };
    const found = await until(() => this.send('find', input).catch(() => undefined));
    await this.send('type', { id: Object.values(found)[0], text: resolve(file) });
  }

  /** Waits for a new window, and closes it. Returns its URL. */
  async newWindow() {
    const handle = await until(async () =>
      (await this.send('windows')).find((handle) => handle !== this.ownWindow),
    );
    await this.send('enter', { handle });
    const address = await until(() => this.run(() => /^http/.test(location.href) && location.href));
    await this.send('close');
    await this.send('enter', { handle: this.ownWindow });
    return address;
  }

  /** Writes a message to the members of the open box, and opens the editor of an attachment. */
  async compose(text, kind) {
    await this.click('Scrivi un messaggio');
    await this.write('Scrivi un messaggio in', text);
    await this.click('Ai gruppi');
    await this.click('Membri');
    await this.click('Fatto');
    await this.click('Allega');
    await this.click(kind);
  }

  async submit() {
    await this.click('INVIA');
    await this.miss('INVIA');
  }

  act(type, actions) {
    return this.send('act', { actions: [{ type, id: type, actions }] });
  }
}

/** What users do most, in order. */
const roads = {
  async 'come back to a page that was left while it was starting'(user) {
    const client = readFileSync('dist/client/browser/index.html', 'utf8');
    const leave =
      '<script>setTimeout(() => document.links[0].click(), 500)</script><a href="/elsewhere"></a>';
    const comeBack = '<script>onload = () => setTimeout(() => history.back(), 500)</script>';
    // The client's scripts never arrive, so that it can only start if its page is requested a second time.
    const pages = { '/': [client.replace('<body>', `$&${leave}`), 'Vontrel'], '/elsewhere': [comeBack] };
    const server = createServer(({ url }, response) => {
      const page = pages[url]?.shift();
      if (page) {
        response.writeHead(200, { 'Content-Type': 'text/html', 'Cache-Control': 'no-store' }).end(page);
      }
    }).listen(0);
    await user.send('open', { url: `http://localhost:${server.address().port}/` });
    await until(() => pages['/'].length === 0);
  },
  async 'log in'(user) {
    await user.open('public/login');
    await user.write('La tua email', 'anna@vontrel.example');
    await user.write('La tua password', 'demo' + ENTER);
    await user.see('Ciao, Anna');
  },
  async 'write a message with a picture'(user) {
    await user.open('context/110?message=true');
    await user.compose('La cucina è montata.', 'Immagini');
    await user.attach('service/files/cucina.small.jpg');
    await user.submit();
    await user.see('La cucina è montata.');
  },
  async 'open the viewer, and return to the picture'(user) {
    await user.click('Immagine 1');
    await user.see('cucina.small.jpg');
    await user.type(ESCAPE);
    await until(() => user.run(() => document.activeElement.ariaLabel?.startsWith('Immagine 1')));
  },
  async 'write a note'(user) {
    await user.compose('Ecco la ricetta.', 'Nota');
    await user.write('Aggiungi titolo', 'Olio di noce');
    await user.type(TAB);
    await user.click('Grassetto');
    await user.type('Noce e cera');
    await user.submit();
    await user.see('Olio di noce');
  },
  async 'write a task'(user) {
    await user.compose('Chi se ne occupa?', 'Attività');
    await user.write('Nome Attività', 'Oliare');
    await user.write('Descrizione', 'Due volte');
    await user.choose('Responsabile', 'Bruno');
    await user.submit();
    await user.see('Oliare');
  },
  async 'invite somebody to a group'(user) {
    await user.open('context/1/people');
    await user.click('Invita Persone');
    await user.write('Email', 'luca@posta.example');
    // The address becomes a chip, which moves all groups down. The click has to reach the pressed one.
    await user.click('Membri');
    await user.click('Invita');
    await user.miss('Scegli Gruppi');
    await user.see('luca@posta.example');
  },
  async 'filter a table'(user) {
    await user.open('context/501/kmxdata');
    await user.see('CRBLSS76A10A794F');
    await user.choose('Stato', 'Rimossi');
    await user.miss('CRBLSS76A10A794F');
  },
  async 'see the whole day in the planner'(user) {
    await user.open('context/1/planner');
    await user.click('Giorno');
    // Firefox has scrollbars that take up room, unlike Chromium in the other browser tests.
    const isCut = () =>
      document.querySelector('vn-hours').scrollWidth > document.querySelector('vn-hours').clientWidth;
    await until(() => user.run(() => document.querySelector('vn-hours') !== null));
    expect(await user.run(isCut)).toBe(false);
  },
  async 'open a course in the store'(user) {
    await user.open('context/27/courses');
    await user.click('Vedi corso');
    expect(await user.newWindow()).toContain('/store/');
  },
  async 'open the scan of an identity document'(user) {
    await user.open('service-provider/new');
    for (const step of [2, 3, 4, 5, 6]) {
      await user.click('Prossimo');
      await until(() =>
        user.run((step) => document.querySelector('[aria-current]')?.innerText.includes(step), step),
      );
    }
    await user.attach('service/files/cucina.small.jpg');
    await user.click('Vedi documento');
    expect(await user.newWindow()).toContain('cucina.small_');
  },
  async 'pay a plan'(user) {
    await user.open('create-organization?cluster=pallido&org=21');
    await user.click('Squadra');
    await user.click('Procedi');
    await user.choose('Scegli il Paese', 'Italia');
    await user.write('Nome del titolare', 'Carla Bennett');
    for (const part of ['4242424242424242', '1299', '012']) {
      await user.type(TAB + part);
    }
    await user.click('Conferma');
    await user.see('ID transazione');
  },
  async 'log out, and leave nothing to the next user'(user) {
    await user.open('context/110');
    await user.see('Cucina famiglia Rossi');
    await user.open('settings/profile');
    await user.open('');
    await user.click('Anna F.');
    await user.click('Esci');
    await user.see('Accedi con il tuo Account');
    // Back to the context. This window has opened another site since, so WebKit has frozen the page, and the client has to
    // reload it. Firefox doesn't freeze pages with a live connection.
    await user.run(() => history.go(-3));
    const isReloaded = () => {
      const [{ type }] = performance.getEntriesByType('navigation');
      const expected = navigator.userAgent.includes('Firefox') ? 'back_forward' : 'reload';
      return location.pathname.endsWith('/public/login') && type === expected;
    };
    // WebDriver can't run a script while the next page opens.
    await until(() => user.run(isReloaded).catch(() => false));
  },
  async 'get in by single sign-on'(user) {
    await user.open('../server/sso/');
    await user.click('Bruno');
    // The page loads again once he is signed on. WebDriver can't run a script in the meantime.
    const isSignedOn = () => document.querySelector('[aria-pressed=true]').innerText.includes('Bruno');
    await until(() => user.run(isSignedOn).catch(() => false));
    await user.open('../company/');
    await user.see('Ciao, Bruno');
  },
};

async function walkAll(name, open, size) {
  // A service of its own, since nobody can pay a plan twice.
  const port = await freePort();
  start('node', ['dist/service.mjs'], { PORT: port });
  const user = new User(await open(), `http://localhost:${port}/app/`);
  [user.ownWindow] = await user.send('windows');
  await user.send('resize', size);
  for (const [road, walk] of Object.entries(roads)) {
    try {
      await walk(user);
      console.log(`${name}: ${road}`);
    } catch (error) {
      // WebKit takes no picture of a page that is still loading.
      const picture = await user.send('picture').catch(() => '');
      writeFileSync(`dist/${name}.png`, picture, 'base64');
      throw new Error(`${name} can't ${road}: ${error.message} See dist/${name}.png.`, { cause: error });
    }
  }
}

const [desk, phone] = [
  { width: 1440, height: 900 },
  { width: 390, height: 844 },
];
await Promise.all([
  walkAll('Firefox', firefox, desk),
  walkAll('WebKit', webkit, desk),
  walkAll('WebKit on a phone', webkit, phone),
]);
// Ends the browsers and services.
process.exit();
