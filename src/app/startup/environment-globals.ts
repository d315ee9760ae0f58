import { InjectionToken } from '@angular/core';

import { checkedSettings } from './checked-settings';

/** URLs of pages that are required by law. "{lang}" is replaced by the reader's language. */
export interface LegalAddresses {
  terms: string;
  privacy: string;
  acceptableUse: string;
  /** Shown inside the client, while the other pages open in a new window. */
  cookies: string;
}

/** Identifies this deployment at the push provider. */
export interface PushProject {
  apiKey: string;
  projectId: string;
  appId: string;
  messagingSenderId: string;
  vapidKey: string;
}

/** URLs of an app that runs on another host. Their parts are joined as they are, without adding a "/". */
export interface FramedPages {
  /** Beginning of all URLs. */
  base: string;
  /** Folder after `base`, by box id or by the `uri` of the app. The key "" is for all other boxes and apps. */
  folders?: Record<string, string>;
  /** Replaces `base` and the folder for the tabs of certain boxes, by box id. */
  bases?: Record<string, string>;
  /** Page of each tab, in the order of the tabs. Missing if `base` is the only page. */
  pages?: readonly string[];
  /**
   * Pages with a form for a new entry, such as a campaign: one for each of the first tabs, or a single one for all
   * tabs.
   */
  create?: readonly string[];
  /** Ids of the boxes that lack the last tab. */
  shorter?: readonly (number | string)[];
}

/** Settings that an operator changes in `settings.js`, without a new build. docs/deploy.md explains each of them. */
export interface Settings {
  VN_SERVER: string;
  IS_DEBUG_MODE: boolean;
  IS_PHONE_BUILD: boolean;
  SSO_DISABLE: boolean;
  KSR_URL: string;
  FOODCLUSTER_URL: string;
  CLIENT_URL: string;
  INTERCOM_CODE: string;
  /**
   * Ids of two guided tours in the support chat, by language. `APP_TOUR` explains the client, `GO_UP_TOUR` the button
   * "Go UP", which opens the box above the current one.
   */
  APP_TOUR: Record<string, string>;
  GO_UP_TOUR: Record<string, string>;
  SUPPORT_CHAT_SCRIPT: string;
  MAIN_WEB_HOST: string;
  LEGAL_PAGES: Record<string, LegalAddresses>;
  APP_STORE_URL: string;
  GOOGLE_PLAY_URL: string;

  /** Time zone of the times that the service sends. */
  SERVICE_ZONE: string;
  KMX_API_URL: string;
  STATS_EXCLUDED_DOC_TYPE_IDS: readonly (number | string)[];
  FRAMED_APP_PAGES: Partial<Record<'campaign' | 'upsell' | 'operator' | 'estimate' | 'voxley', FramedPages>>;
  MORVIK: { url: string; env: string; key: string; skip: string };
  TEMP_BUCKET: string;
  TEMP_BUCKET_REGION: string;
  STORAGE_URL: string;
  COGNITO_POOL_ID: string;
  COGNITO_URL: string;
  PUSHER_KEY: string;
  PUSHER_ADDRESS: string;
  PUSH_PROJECT?: PushProject;
  PUSH_PROVIDER: string;
  PAY_KEY: string;
  PAY_SCRIPT: string;
  DROPBOX_SCRIPT: string;
  DROPBOX_KEY: string;
  GOOGLE_SCRIPT: string;
  GOOGLE_CLIENT_ID: string;
  GOOGLE_PICKER_KEY: string;
  ONEDRIVE_SCRIPT: string;
  ONEDRIVE_CLIENT_ID: string;
  DOCUMENT_VIEWER: string;
  REPORT_VIEWER: string;
  MODEL_VIEWER: string;
  YOUTUBE_PLAYER: string;
  VIMEO_PLAYER: string;
}

export interface EnvironmentGlobals extends Settings {
  /** Base URL of the service. It ends in "/", so no path that is added may begin with one. */
  VN_API_URL: string;
}

declare global {
  interface Window {
    vontrelSettings?: unknown;
  }
}

/** Defaults for a deployment that serves client and service from the same host. */
function defaults(): Settings {
  const { origin, host } = location;
  const legal = `${origin}/legal/`;
  return {
    VN_SERVER: `${origin}/`,
    IS_DEBUG_MODE: false,
    IS_PHONE_BUILD: false,
    SSO_DISABLE: true,
    KSR_URL: host,
    FOODCLUSTER_URL: host,
    CLIENT_URL: host,
    INTERCOM_CODE: '',
    APP_TOUR: {},
    GO_UP_TOUR: {},
    SUPPORT_CHAT_SCRIPT: '',
    MAIN_WEB_HOST: '',
    LEGAL_PAGES: {
      vontrel: {
        terms: `${legal}terms?lang={lang}`,
        privacy: `${legal}privacy?lang={lang}`,
        acceptableUse: `${legal}acceptable-use?lang={lang}`,
        cookies: `${legal}cookies?lang={lang}`,
      },
    },
    APP_STORE_URL: '',
    GOOGLE_PLAY_URL: '',
    SERVICE_ZONE: 'Europe/Rome',
    KMX_API_URL: '',
    STATS_EXCLUDED_DOC_TYPE_IDS: [],
    FRAMED_APP_PAGES: {},
    MORVIK: { url: '', env: '', key: '', skip: '' },
    TEMP_BUCKET: '',
    TEMP_BUCKET_REGION: 'eu-west-1',
    STORAGE_URL: '',
    COGNITO_POOL_ID: '',
    COGNITO_URL: '',
    PUSHER_KEY: '',
    PUSHER_ADDRESS: '',
    PUSH_PROJECT: undefined,
    PUSH_PROVIDER: '',
    PAY_KEY: '',
    PAY_SCRIPT: 'https://js.stripe.com/v3/',
    DROPBOX_SCRIPT: 'https://www.dropbox.com/static/api/2/dropins.js',
    DROPBOX_KEY: '',
    GOOGLE_SCRIPT: 'https://apis.google.com/js/api.js',
    GOOGLE_CLIENT_ID: '',
    GOOGLE_PICKER_KEY: '',
    ONEDRIVE_SCRIPT: 'https://js.live.net/v7.0/OneDrive.js',
    ONEDRIVE_CLIENT_ID: '',
    DOCUMENT_VIEWER: 'https://docs.google.com/gview?embedded=true&url={address}',
    REPORT_VIEWER: 'https://app.powerbi.com/',
    MODEL_VIEWER: 'https://developer.api.autodesk.com/modelderivative/v2/viewers/7.*/',
    YOUTUBE_PLAYER: 'https://www.youtube.com/embed/{id}',
    VIMEO_PLAYER: 'https://player.vimeo.com/video/{id}',
  };
}

/** Returns the settings of this deployment. `warn` is told which are wrong, and which have their default. */
export function readSettings(warn?: (text: string) => void): EnvironmentGlobals {
  const usual = defaults();
  const { right, wrong } = checkedSettings(window.vontrelSettings);
  const settings = { ...usual, ...right };
  if (wrong.length > 0 || settings.IS_DEBUG_MODE) {
    const missing = Object.keys(usual).filter((name) => !(name in right));
    warn?.(`Wrong in settings.js: ${wrong.join(', ') || 'nothing'}. At their default: ${missing.join(', ')}`);
  }
  const { VN_SERVER, KMX_API_URL, LEGAL_PAGES } = settings;
  const vontrel = withAllPages(LEGAL_PAGES['vontrel'], usual.LEGAL_PAGES['vontrel']);
  const brands = Object.entries(LEGAL_PAGES).map(([brand, pages]) => [brand, withAllPages(pages, vontrel)]);
  return {
    ...settings,
    LEGAL_PAGES: { ...Object.fromEntries(brands), vontrel },
    VN_API_URL: `${VN_SERVER}server/web/`,
    KMX_API_URL: KMX_API_URL || `${VN_SERVER}training/`,
  };
}

/** Adds the pages that a brand doesn't have. Its cookie policy may be part of its privacy policy. */
function withAllPages(own: Partial<LegalAddresses> = {}, usual: LegalAddresses): LegalAddresses {
  return { ...usual, ...(own.privacy && { cookies: own.privacy }), ...own };
}

export const ENVIRONMENT_GLOBALS = new InjectionToken<EnvironmentGlobals>('environmentGlobals', {
  factory: readSettings,
});
