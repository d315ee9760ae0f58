/*
 * Checks how readSettings treats window.vontrelSettings: it keeps right values, and names wrong
 * ones in the console and replaces them by defaults. Each test goes through read, which sets the
 * global and returns the settings together with the console text.
 */
import { afterEach, expect, it } from 'vitest';

import { Settings, readSettings } from './environment-globals';

afterEach(() => delete window.vontrelSettings);

/** Reads these settings. `said` is what the console says about them. */
function read(settings: unknown) {
  window.vontrelSettings = settings;
  let said = '';
  // Texts are joined without a separator, so an empty `said` means that nothing was reported.
  const found = readSettings((text) => (said += text));
  return { ...found, said };
}

/**
 * All five members are needed: if one is missing, the whole project is dropped.
 */
const push = { apiKey: 'a', projectId: 'p', appId: 'i', messagingSenderId: '7', vapidKey: 'v' };

it('keeps the settings that can be right', () => {
  const settings = {
    VN_SERVER: 'https://service.example/',
    CLIENT_URL: 'site.example:8443',
    SERVICE_ZONE: 'Europe/Lisbon',
    DOCUMENT_VIEWER: '',
    APP_STORE_URL: 'itms-apps://apps.example/vontrel',
    PUSH_PROJECT: push,
    MORVIK: { url: 'https://jobs.example/', env: 'production', key: 'k' },
    FRAMED_APP_PAGES: { voxley: { base: 'https://voxley.example/' } },
  };
  expect(read(settings)).toMatchObject({ ...settings, said: '' });
  // The check adds the missing slash, since other URLs begin with this one.
  expect(read({ VN_SERVER: 'https://service.example' }).VN_SERVER).toBe('https://service.example/');
});

// The third item is the path expected in the console where a member of an object is wrong. For
// example, "{adress}" fails because the viewer pattern looks for "{address}", and 'false' fails
// because it is a string.
it.each<[name: keyof Settings, value: unknown, wrong?: string]>([
  ['VN_SERVER', 'service.example'],
  ['KSR_URL', 'https://store.example/'],
  ['SERVICE_ZONE', 'Europe/Rom'],
  ['SERVICE_ZONE', ''],
  ['SSO_DISABLE', 'false'],
  ['PAY_SCRIPT', 'htps://pay.example/'],
  ['DOCUMENT_VIEWER', 'https://viewer.example/?url={adress}'],
  ['STATS_EXCLUDED_DOC_TYPE_IDS', 7],
  ['PUSH_PROJECT', { ...push, vapidKey: undefined }, 'PUSH_PROJECT.vapidKey'],
  ['MORVIK', { url: 'https://jobs.example/', env: 'production' }, 'MORVIK.key'],
  ['FRAMED_APP_PAGES', { voxley: { bas: 'https://voxley.example/' } }, 'FRAMED_APP_PAGES.voxley.base'],
])('names a wrong %s in the console, and goes on with the default', (name, value, wrong: string = name) => {
  const found = read({ [name]: value, TEMP_BUCKET: 'uploads' });
  expect(found.said).toContain(`vontrelSettings.${wrong}`);
  // Compares with the result for empty settings, so the test needn't repeat the defaults.
  expect(found[name]).toEqual(read({})[name]);
  expect(found.TEMP_BUCKET).toBe('uploads');
});

it('names unknown settings, and then also those left out', () => {
  const settings = { SERVICE_ZNOE: 'Europe/Rome', TEMP_BUCKET: 'uploads' };
  expect(read(settings).said).toMatch(/SERVICE_ZNOE\. .*SERVICE_ZONE/);
  // The `\b` matters: TEMP_BUCKET_REGION is left out and may be named, but "_" is a word
  // character, so it doesn't match.
  expect(read(settings).said).not.toMatch(/TEMP_BUCKET\b/);
  expect(read(undefined).said).toContain('vontrelSettings');
  expect(read({ IS_DEBUG_MODE: true }).said).toContain('SERVICE_ZONE');
});

it('gives each brand the legal pages that it lacks', () => {
  const own = { vontrel: { terms: '/terms', privacy: '/privacy' }, kestrano: { privacy: '/kestrano' } };
  const { LEGAL_PAGES, said } = read({ LEGAL_PAGES: own });
  const acceptableUse = expect.stringContaining('/legal/acceptable-use');
  // The terms of kestrano come from vontrel, but its cookies page is its own privacy page,
  // "/kestrano", not "/privacy".
  expect(LEGAL_PAGES).toEqual({
    vontrel: { terms: '/terms', privacy: '/privacy', acceptableUse, cookies: '/privacy' },
    kestrano: { terms: '/terms', privacy: '/kestrano', acceptableUse, cookies: '/kestrano' },
  });
  // Names follow the order of the brands, then that of the needed members. Cookies are optional,
  // so their absence isn't reported.
  expect(said).toContain('LEGAL_PAGES.vontrel.acceptableUse, vontrelSettings.LEGAL_PAGES.kestrano.terms');
});
