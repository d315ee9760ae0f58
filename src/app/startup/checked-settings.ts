import type { Settings } from './environment-globals';

/** Returns the value if it can be right, otherwise `undefined`. Adds the names of wrong values to `wrong`. */
type Check = (value: unknown, name: string, wrong: string[]) => unknown;
type Checks = Readonly<Record<string, Check>>;
type Values = Readonly<Record<string, unknown>>;

const isTable = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const fitting =
  (isRight: (value: unknown) => boolean): Check =>
  (value, name, wrong) =>
    isRight(value) ? value : void wrong.push(name);
const matching = (pattern: RegExp) => fitting((value) => typeof value === 'string' && pattern.test(value));

const flag = fitting((value) => typeof value === 'boolean');
const list = fitting(Array.isArray);
const table = fitting(isTable);
const text = fitting((value) => ['string', 'number'].includes(typeof value));
/** Without "https://". */
const host = matching(/^(?!.*\/\/)[^/\s]\S*$/);
const url = matching(/^(https?:\/\/[^/\s]|\/)/);
const urlOrNothing = matching(/^((https?|wss?|itms-apps|market):\/\/[^/\s]|\/|$)/);
const viewer = (placeholder: string) => matching(new RegExp(`${placeholder}|^$`));
const zone = fitting((value) => {
  try {
    return Boolean(value && new Intl.DateTimeFormat('en', { timeZone: String(value) }));
  } catch {
    return false;
  }
});
/** Other URLs begin with this one, so adds a missing "/" at its end. */
const folder =
  (check: Check): Check =>
  (value, name, wrong) =>
    (check(value, name, wrong) as string | undefined)?.replace(/[^/]$/, '$&/');

/** Returns the right members of an object. Those of `needed` are also wrong if they are missing. */
const members =
  (needed: Checks, others: Checks = {}, all?: Check): Check =>
  (values, name, wrong) => {
    if (!isTable(values)) {
      return void wrong.push(name);
    }
    const given = Object.keys(values).filter((member) => values[member] !== undefined);
    const found = [...new Set([...Object.keys(needed), ...given])].map((member) => {
      const check = needed[member] ?? others[member] ?? all ?? fitting(() => false);
      return [member, check(values[member], `${name}.${member}`, wrong)];
    });
    return Object.fromEntries(found.filter(([, value]) => value !== undefined));
  };
/** The same, but an object without all of `needed` is of no use. */
const whole =
  (needed: Checks, others?: Checks): Check =>
  (values, name, wrong) => {
    const found = members(needed, others)(values, name, wrong) as Values | undefined;
    return found && Object.keys(needed).every((member) => member in found) ? found : undefined;
  };

const framed = whole(
  { base: text },
  { folders: table, bases: table, pages: list, create: list, shorter: list },
);

const settings = members({}, {
  VN_SERVER: folder(url),
  IS_DEBUG_MODE: flag,
  IS_PHONE_BUILD: flag,
  SSO_DISABLE: flag,
  KSR_URL: host,
  FOODCLUSTER_URL: host,
  CLIENT_URL: host,
  INTERCOM_CODE: text,
  APP_TOUR: table,
  GO_UP_TOUR: table,
  SUPPORT_CHAT_SCRIPT: urlOrNothing,
  MAIN_WEB_HOST: matching(/^[^/\s]*$/),
  LEGAL_PAGES: members(
    {},
    {},
    members({ terms: text, privacy: text, acceptableUse: text }, { cookies: text }),
  ),
  APP_STORE_URL: urlOrNothing,
  GOOGLE_PLAY_URL: urlOrNothing,
  SERVICE_ZONE: zone,
  KMX_API_URL: folder(urlOrNothing),
  STATS_EXCLUDED_DOC_TYPE_IDS: list,
  FRAMED_APP_PAGES: members(
    {},
    { campaign: framed, upsell: framed, operator: framed, estimate: framed, voxley: framed },
  ),
  MORVIK: whole({ url: folder(urlOrNothing), env: text, key: text }, { skip: text }),
  TEMP_BUCKET: text,
  TEMP_BUCKET_REGION: matching(/./),
  STORAGE_URL: folder(urlOrNothing),
  COGNITO_POOL_ID: text,
  COGNITO_URL: urlOrNothing,
  PUSHER_KEY: text,
  PUSHER_ADDRESS: urlOrNothing,
  PUSH_PROJECT: whole({
    apiKey: text,
    projectId: text,
    appId: text,
    messagingSenderId: text,
    vapidKey: text,
  }),
  PUSH_PROVIDER: urlOrNothing,
  PAY_KEY: text,
  PAY_SCRIPT: url,
  DROPBOX_SCRIPT: url,
  DROPBOX_KEY: text,
  GOOGLE_SCRIPT: url,
  GOOGLE_CLIENT_ID: text,
  GOOGLE_PICKER_KEY: text,
  ONEDRIVE_SCRIPT: url,
  ONEDRIVE_CLIENT_ID: text,
  DOCUMENT_VIEWER: viewer('{address}'),
  REPORT_VIEWER: url,
  MODEL_VIEWER: folder(url),
  YOUTUBE_PLAYER: viewer('{id}'),
  VIMEO_PLAYER: viewer('{id}'),
} satisfies Record<keyof Settings, Check>);

/**
 * Returns the settings that can be right, and the names of the wrong ones. A mistake in `settings.js` then costs as
 * little as possible: only the wrong setting keeps its default.
 */
export function checkedSettings(given: unknown): { right: Partial<Settings>; wrong: readonly string[] } {
  const wrong: string[] = [];
  return { right: settings(given, 'vontrelSettings', wrong) ?? {}, wrong };
}
