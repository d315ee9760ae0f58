// Settings for the local service, which also mocks external services. docs/deploy.md explains each of them.
window.vontrelSettings = {
  // The local service also provides the live channel, for updates by others.
  PUSHER_KEY: 'local',
  PUSHER_ADDRESS: `${location.origin.replace('http', 'ws')}/live`,
  // It also mocks the push provider, which sends notifications to all browsers of each user.
  PUSH_PROJECT: {
    apiKey: 'local',
    projectId: 'local',
    appId: 'local',
    messagingSenderId: '0',
    vapidKey: 'local',
  },
  PUSH_PROVIDER: `${location.origin}/push/provider.js`,
  // Card payments go through a script of the local service, which charges no money.
  PAY_KEY: 'local',
  PAY_SCRIPT: `${location.origin}/pay/provider.js`,
  // Uploads go to the storage of the local service, with credentials issued by it.
  TEMP_BUCKET: 'vontrel-temp',
  COGNITO_POOL_ID: 'eu-west-1:00000000-0000-4000-8000-000000000000',
  COGNITO_URL: `${location.origin}/storage/identity`,
  STORAGE_URL: `${location.origin}/storage/`,
  // It also mocks the viewers that other hosts provide.
  DOCUMENT_VIEWER: `${location.origin}/viewers/document?url={address}`,
  REPORT_VIEWER: `${location.origin}/viewers/report/`,
  MODEL_VIEWER: `${location.origin}/viewers/model/`,
  YOUTUBE_PLAYER: `${location.origin}/viewers/film/{id}`,
  VIMEO_PLAYER: `${location.origin}/viewers/film/{id}`,
  // Pages of apps that run elsewhere. For a browser, the other name of this machine is another host.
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
  // The local service answers these instead of the app stores.
  APP_STORE_URL: `${location.origin}/phone-app/ios`,
  GOOGLE_PLAY_URL: `${location.origin}/phone-app/android`,
};
