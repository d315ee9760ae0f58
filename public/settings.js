// What an operator sets for one deployment, read before the client starts: no new build is needed.
// README.md lists every value. Where client and service share a host, as here, hardly anything has to be set.
window.vontrelSettings = {
  // Everything that happens elsewhere is told live by the local service, too.
  PUSHER_KEY: 'local',
  PUSHER_ADDRESS: `${location.origin.replace('http', 'ws')}/live`,
  // What is written to somebody who is elsewhere is pushed by it as well, to all their browsers.
  PUSH_PROJECT: {
    apiKey: 'local',
    projectId: 'local',
    appId: 'local',
    messagingSenderId: '0',
    vapidKey: 'local',
  },
  PUSH_PROVIDER: `${location.origin}/push/provider.js`,
  // Payments by card go through a script of the local service, which takes no money.
  PAY_KEY: 'local',
  PAY_SCRIPT: `${location.origin}/pay/provider.js`,
  // Uploads go to the storage of the local service, with credentials that it lends.
  TEMP_BUCKET: 'vontrel-temp',
  COGNITO_POOL_ID: 'eu-west-1:00000000-0000-4000-8000-000000000000',
  COGNITO_URL: `${location.origin}/storage/identity`,
  STORAGE_URL: `${location.origin}/storage/`,
  // It also plays the viewers that lie elsewhere.
  DOCUMENT_VIEWER: `${location.origin}/viewers/document?url={address}`,
  REPORT_VIEWER: `${location.origin}/viewers/report/`,
  MODEL_VIEWER: `${location.origin}/viewers/model/`,
  YOUTUBE_PLAYER: `${location.origin}/viewers/film/{id}`,
  VIMEO_PLAYER: `${location.origin}/viewers/film/{id}`,
  // And the apps that run elsewhere: for a browser, the other name of this machine is another host.
  FRAMED_APP_PAGES: ((base) => ({
    campaign: {
      base,
      bases: { 901: `${base}farm/` },
      folders: { 2402: 'showroom/', '': 'farm/' },
      pages: ['dashboard', 'campaigns', 'schedule'],
      create: ['campaigns/new'],
    },
    upsell: {
      base,
      folders: { '': 'upsell/' },
      pages: ['dashboard', 'campaigns'],
      create: ['campaigns/new'],
    },
    operator: {
      base,
      folders: { 'ruvano-admin': 'admin/', 'ruvano-operator': 'operator/' },
      pages: ['customers', 'estimates', 'contracts', 'invoices', 'branches', 'agents'],
      create: ['customers/new', 'estimates/new', 'contracts/new', 'invoices/new'],
    },
    estimate: { base, folders: { 104: 'estimates/' }, pages: ['settings'] },
    voxley: { base: `${base}portal` },
  }))(`${location.origin.replace('localhost', '127.0.0.1')}/framed/`),
  // The local service answers these in place of the stores.
  APP_STORE_URL: `${location.origin}/phone-app/ios`,
  GOOGLE_PLAY_URL: `${location.origin}/phone-app/android`,
};
