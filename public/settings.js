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
  // The local service answers these in place of the stores.
  APP_STORE_URL: `${location.origin}/phone-app/ios`,
  GOOGLE_PLAY_URL: `${location.origin}/phone-app/android`,
};
