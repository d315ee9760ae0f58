import type { Browser, BrowserContext, ConsoleMessage } from '@playwright/test';

/** Failures that a test causes by `route.abort()`, and the end of a session, which pages only learn from a 401. */
const CAUSED_BY_TEST = /net::ERR_(FAILED|INTERNET_DISCONNECTED|CONNECTION_RESET)|status of 401/;

/**
 * Collects the errors of all windows of a browser: uncaught ones, and those written to the console.
 *
 * Browsers also write each failed request to the console. `isMadeToFail` tells whether the test made a request to this URL
 * fail. Other hosts don't count either, since tests run without an internet connection.
 */
export function collectErrors(browser: Browser, isMadeToFail: (address: string) => boolean) {
  const errors: string[] = [];
  const hasFailedAsExpected = (message: ConsoleMessage) => {
    const { url } = message.location();
    return (
      message.text().startsWith('Failed to load resource') &&
      (CAUSED_BY_TEST.test(message.text()) ||
        !/^http:\/\/(localhost|127\.0\.0\.1):/.test(url) ||
        isMadeToFail(url))
    );
  };
  const listen = (context: BrowserContext) => {
    context.on('weberror', (thrown) => {
      const { stack, message } = thrown.error();
      const { url, line, column } = thrown.location();
      errors.push(`Uncaught ${stack || message} (${url}:${line}:${column})`);
    });
    context.on('console', (message) => {
      if (message.type() === 'error' && !hasFailedAsExpected(message)) {
        errors.push(`${message.text()} (${message.location().url})`);
      }
    });
  };
  browser.on('context', listen);
  return { errors, stop: () => browser.off('context', listen) };
}
