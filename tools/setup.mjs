import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { createServer } from 'node:net';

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
 * The headless shell comes first, as it renders in half the time. The full browser has to be installed too, since only
 * that shows notifications.
 */
export async function chromium() {
  const own = (await import('@playwright/test')).chromium.executablePath();
  const find = () =>
    [
      process.env['CHROME_BIN'],
      which('chromium-headless-shell'),
      which('chromium', 'google-chrome'),
      own,
    ].find((browser) => browser && existsSync(browser.replace(/-headless-shell$/, '')));
  if (!find()) {
    if (process.getuid?.() === 0 && which('apt-get')) {
      run('apt-get', 'update', '-qq');
      run(
        'apt-get',
        'install',
        '-yqq',
        '--no-install-recommends',
        'chromium-headless-shell',
        'chromium',
        'fonts-liberation',
      );
    } else {
      run('npx', 'playwright', 'install', 'chromium');
    }
  }
  return find();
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
