import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, rmSync, statSync, symlinkSync } from 'node:fs';
import { createServer } from 'node:net';
import { dirname, resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';

/** Seconds that a fresh machine may take to install its own updates, during which nothing else can be installed. */
const APT_PATIENCE = 300;

export function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' });
  if (status !== 0) {
    process.exit(status ?? 1);
  }
}

/** Installs the npm packages if they are missing or older than the lock file. */
export function install() {
  if (changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
    run('npm', 'ci', '--no-audit', '--no-fund');
  }
}

/**
 * Ends this process when npm ends, even if npm was killed. npm doesn't pass signals on to it, because a shell runs in
 * between; `package.json` passes npm's process id as "$PPID".
 */
export function endWithNpm() {
  const npm = Number(process.argv[2]);
  if (npm) {
    setInterval(() => isRunning(npm) || process.exit(), 500).unref();
  }
}

function isRunning(id) {
  try {
    return process.kill(id, 0);
  } catch {
    return false;
  }
}

/**
 * Returns the browser for the tests: an installed one, else Debian's package if this runs as root, else Playwright's
 * download.
 *
 * The headless shell comes first, as it renders in half the time, unless the developer wants to watch the tests
 * (`isSeen`). The full browser has to be installed too, since only that has windows and shows notifications.
 */
export async function chromium(isSeen) {
  const own = (await import('@playwright/test')).chromium.executablePath();
  const find = () =>
    [
      process.env['CHROME_BIN'],
      isSeen ? undefined : which('chromium-headless-shell'),
      which('chromium', 'google-chrome'),
      own,
    ].find((browser) => browser && existsSync(browser.replace(/-headless-shell$/, '')));
  if (!find()) {
    if (process.getuid?.() === 0 && which('apt-get')) {
      await updatePackageLists();
      run(
        'apt-get',
        'install',
        '-yqq',
        '--no-install-recommends',
        `-oDPkg::Lock::Timeout=${APT_PATIENCE}`,
        'chromium-headless-shell',
        'chromium',
        'fonts-liberation',
      );
    } else {
      run('npx', 'playwright', 'install', 'chromium');
    }
  }
  if (isSeen && !existsSync(own)) {
    linkBrowser(find(), own);
  }
  return find();
}

/**
 * Playwright opens windows of its own, such as that of `--ui`, only in the browser that it would have downloaded. A link in
 * that place lets it take the installed one.
 */
function linkBrowser(browser, own) {
  const browsers = resolve('dist/browsers');
  const link = own.replace(/^.*(?=chromium-\d)/, `${browsers}/`);
  mkdirSync(dirname(link), { recursive: true });
  rmSync(link, { force: true });
  symlinkSync(browser, link);
  process.env['PLAYWRIGHT_BROWSERS_PATH'] = browsers;
}

/** Unlike `apt-get install`, `apt-get update` can't wait by itself until the system has installed its own updates. */
async function updatePackageLists() {
  const end = Date.now() + APT_PATIENCE * 1000;
  // In English, so that the reason of a failure can be told.
  const options = { encoding: 'utf8', env: { ...process.env, LC_ALL: 'C' } };
  for (;;) {
    const { status, stderr } = spawnSync('apt-get', ['update', '-qq'], options);
    if (status === 0) {
      return;
    }
    if (!stderr.includes('Could not get lock') || Date.now() > end) {
      console.error(stderr);
      process.exit(status ?? 1);
    }
    await setTimeout(2000);
  }
}

export function freePort() {
  return new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });
}

function changed(file) {
  return existsSync(file) ? statSync(file).mtimeMs : 0;
}

function which(...names) {
  return names
    .map((name) => String(spawnSync('sh', ['-c', `command -v ${name}`]).stdout).trim())
    .find(Boolean);
}
