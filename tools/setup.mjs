import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

export function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' });
  if (status !== 0) {
    process.exit(status ?? 1);
  }
}

/** Installs the packages, when they are missing or older than what the project asks for. */
export function install() {
  if (changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
    run('npm', 'ci', '--no-audit', '--no-fund');
  }
}

/**
 * Whoever ends npm, be it by force, means all that it runs. It does not pass that on beyond the shell in between, which
 * has told us its number ("$PPID", in package.json).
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
 * The browser for the tests: the one that is here, else Debian's as root, else the test runner's own. First
 * the one without a window, which draws in half the time. The whole one has to lie beside it, since only that shows
 * notifications.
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

function changed(file) {
  return existsSync(file) ? statSync(file).mtimeMs : 0;
}

function which(...names) {
  return names
    .map((name) => String(spawnSync('sh', ['-c', `command -v ${name}`]).stdout).trim())
    .find(Boolean);
}
