import { spawn, spawnSync } from 'node:child_process';
import {
  chmodSync,
  mkdtempSync,
  readFileSync,
  readdirSync,
  rmSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import http from 'node:http';
import https from 'node:https';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

import { chromium, expect } from '@playwright/test';

import { chromium as findBrowser, freePort } from './setup.mjs';

/**
 * Follows docs/deploy.md to the letter, with the local service behind nginx: sets up the web server, releases the
 * client, and releases another build while a user is working. Needs Debian's packages nginx, rsync and openssl.
 */
const folder = mkdtempSync(join(tmpdir(), 'deployment-'));
// nginx reads the files as another user.
chmodSync(folder, 0o755);
const [httpsPort, httpPort, servicePort] = await Promise.all([freePort(), freePort(), freePort()]);
const client = `https://localhost:${httpsPort}`;
const service = `http://localhost:${servicePort}`;

/** The examples of the guide, with the places of this trial. */
const guide = [
  ['/var/www/vontrel', `${folder}/www`],
  [/\/etc\/ssl\/(certs|private)/g, folder],
  ['127.0.0.1:8080', `127.0.0.1:${servicePort}`],
  ['listen 80;', `listen ${httpPort};`],
  ['listen 443', `listen ${httpsPort}`],
  [/server_name client\.example/g, 'server_name localhost'],
].reduce((text, [place, own]) => text.replaceAll(place, own), readFileSync('docs/deploy.md', 'utf8'));
const examples = (language) =>
  [...guide.matchAll(new RegExp(`^( *)\`\`\`${language}\\n(.*?)\`\`\``, 'gms'))].map((match) => match[2]);
const [site] = examples('nginx');
const [firstTime, release, cleanUp] = examples('sh');

const children = [];
try {
  run(firstTime);
  run(release);
  start('node', ['dist/service.mjs'], { PORT: servicePort });
  startNginx();
  await Promise.all([client, service].map((host) => comes(`${host}/app/`)));
  await compareAnswers();
  await openUploads();
  await work();
  console.log('The guide works.');
} finally {
  children.forEach((child) => child.kill());
  rmSync(folder, { recursive: true });
}

function run(script) {
  const { status } = spawnSync('sh', ['-ec', script], { stdio: 'inherit' });
  expect(status, script).toBe(0);
}

function start(command, args, env = {}) {
  children.push(
    spawn(command, args, { env: { ...process.env, ...env }, stdio: ['ignore', 'ignore', 'inherit'] }),
  );
}

/** Starts nginx with Debian's own configuration, and the site of the guide. */
function startNginx() {
  const key = `${folder}/client.example.key`;
  run(`openssl req -x509 -newkey rsa:2048 -nodes -subj /CN=localhost -keyout ${key} \
    -out ${folder}/client.example.pem 2> ${folder}/openssl.log`);
  writeFileSync(`${folder}/site`, site);
  const configuration = readFileSync('/etc/nginx/nginx.conf', 'utf8')
    .replace('/etc/nginx/sites-enabled/*', `${folder}/site`)
    .replace('/run/nginx.pid', `${folder}/pid`)
    .replaceAll('/var/log/nginx', folder);
  writeFileSync(`${folder}/nginx.conf`, configuration);
  start('nginx', ['-c', `${folder}/nginx.conf`, '-g', 'daemon off;']);
}

/** The local service answers all paths as the client needs it, so a web server has to answer the same. */
async function compareAnswers() {
  const built = readdirSync('dist/client/browser');
  const [main] = built.filter((name) => name.startsWith('main-'));
  const paths = [
    ...['', 'context/9/notes', 'profile/anna@vontrel.example', 'index.html', 'push-worker.js', 'icon.svg'],
    ...['icon-192.png', main, built.find((name) => name.endsWith('.css')), 'main-GONEGONE.js', 'settings.js'],
    ...['settings/profile', 'settings/billing?a=b', '../signup/', '../legal/terms', '../server/web/place'],
  ];
  for (const path of paths) {
    const [own, expected] = await Promise.all([client, service].map((host) => answer(`${host}/app/${path}`)));
    expect(own, path).toEqual(expected);
  }
  const compressed = gzipSync(readFileSync(`dist/client/browser/${main}`)).length;
  expect((await receive(`${client}/app/${main}`)).size).toBeLessThan(compressed * 1.05);
}

/** An uploaded file that could run scripts needs a sandbox. In a sandbox, browsers show no PDF. */
async function openUploads() {
  for (const { type, policy } of [
    { type: 'text/html; charset=utf-8', policy: 'sandbox' },
    { type: 'image/svg+xml', policy: 'sandbox' },
    { type: 'application/pdf' },
    { type: 'image/png' },
  ]) {
    await fetch(`${service}/local/switch`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ path: 'file/id/1', times: 1, type, body: '' }),
    });
    const { headers } = await receive(`${client}/server/web/file/id/1`);
    expect([headers['content-type'], headers['content-security-policy']]).toEqual([type, policy]);
  }
}

/** Waits until a server has started. */
async function comes(address) {
  while (!(await receive(address).catch(() => undefined))) {
    await new Promise((done) => setTimeout(done, 100));
  }
}

async function answer(address) {
  const { status, headers } = await receive(address);
  const type = headers['content-type'].split(';')[0].replace('application/javascript', 'text/javascript');
  const policy = headers['content-security-policy'];
  if (status !== 200 || !policy) {
    return { status, type: status === 200 && type, keep: headers['cache-control'] };
  }
  return {
    type,
    // The guide also allows the provider of card payments, which the local service replaces.
    policy: policy.replace(/ https:[^ ;]+/g, ''),
    sniffing: headers['x-content-type-options'],
    keep: headers['cache-control'],
    isCompressed: headers['content-encoding'] === 'gzip',
  };
}

function receive(address) {
  const { get } = address.startsWith('https') ? https : http;
  return new Promise((resolve, reject) => {
    const options = { headers: { 'Accept-Encoding': 'gzip' }, rejectUnauthorized: false };
    get(address, options, (reply) => {
      let size = 0;
      reply.on('data', (part) => (size += part.length));
      reply.on('end', () => resolve({ status: reply.statusCode, headers: reply.headers, size }));
    }).on('error', reject);
  });
}

/** Works in the client while other releases come, and expects nothing in the console. */
async function work() {
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const page = await browser.newPage({ baseURL: `${client}/app/`, ignoreHTTPSErrors: true, locale: 'it-IT' });
  const complaints = [];
  page.on('console', (message) => message.type() === 'error' && complaints.push(message.text()));
  await page.goto('public/login');
  await page.getByLabel('Email').fill('anna@vontrel.example');
  await page.getByLabel('Password').fill('demo');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
  await page.goto('context/110');
  const app = (name) => page.getByRole('navigation').getByRole('link', { name, exact: true });

  // The next release, which is another build here. The open tab still finds its own files.
  const settings = readFileSync(`${folder}/www/app/settings.js`, 'utf8');
  run(
    release
      .replace('npm run build', 'node tools/build-showcase.mjs')
      .replaceAll('dist/client', 'dist/development'),
  );
  expect(readFileSync(`${folder}/www/app/settings.js`, 'utf8')).toBe(settings);
  let loads = 0;
  page.on('domcontentloaded', () => (loads += 1));
  await app('Persone').click();
  await expect(page.getByRole('button', { name: 'Invita' }).first()).toBeVisible();
  expect(loads).toBe(0);
  expect(complaints).toEqual([]);

  // Two weeks later, the files of the first release go.
  const twentyDaysAgo = Date.now() / 1000 - 20 * 24 * 60 * 60;
  const current = readdirSync('dist/development/browser');
  readdirSync(`${folder}/www/app`)
    .filter((name) => !current.includes(name))
    .forEach((name) => utimesSync(`${folder}/www/app/${name}`, twentyDaysAgo, twentyDaysAgo));
  run(cleanUp);
  expect(readdirSync(`${folder}/www/app`).sort()).toEqual([...current, 'settings.js'].sort());
  await app('Gruppi').click();
  await expect(page.getByRole('heading', { name: 'Tutti i gruppi' })).toBeVisible();
  expect(loads).toBe(1);
  await browser.close();
}
