import { Hono } from 'hono';
import { cors } from 'hono/cors';

import { bases } from './bases';
import { clientFiles } from './client-files';
import { accounts } from './families/accounts';
import { boxChanges } from './families/box-changes';
import { boxes } from './families/boxes';
import { content } from './families/content';
import { contentLists } from './families/content-lists';
import { files } from './families/files';
import { groups } from './families/groups';
import { homework } from './families/homework';
import { imports } from './families/imports';
import { invitations } from './families/invitations';
import { messageChanges } from './families/message-changes';
import { messages } from './families/messages';
import { oxelBios } from './families/oxel-bios';
import { people } from './families/people';
import { session } from './families/session';
import { summary } from './families/summary';
import { taskTemplates } from './families/task-templates';
import { tasks } from './families/tasks';
import { tenant } from './families/tenant';
import { uploads } from './families/uploads';
import { answerError, serveFamilies } from './family';
import { local } from './local';
import { neighbours } from './neighbours';
import { phone } from './phone';
import { PICTURES } from './pictures/addresses';
import { pictures } from './pictures/pictures';
import { pushProvider } from './push/provider';
import { NodeEnv, attend } from './requests';
import { signOn } from './sign-on';
import { identityPool } from './storage/identity-pool';
import { BUCKET, objectStorage } from './storage/object-storage';
import { documentViewer } from './viewers/document';
import { filmPlayer } from './viewers/film';
import { modelViewer } from './viewers/model';
import { report } from './viewers/report';

const families = [
  accounts,
  boxChanges,
  boxes,
  content,
  contentLists,
  files,
  groups,
  homework,
  imports,
  invitations,
  messageChanges,
  messages,
  oxelBios,
  people,
  session,
  summary,
  taskTemplates,
  tasks,
  tenant,
  uploads,
];

export const app = new Hono<NodeEnv>();
app.onError(answerError);

app.use(
  `${bases.main}*`,
  cors({
    origin: '*',
    allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    allowHeaders: ['Authentication', 'Authorization', 'app_uid', 'Content-Type'],
  }),
  attend('main'),
);
app.route(bases.main, serveFamilies(families));

// Whoever signs a request may send it from any page. Parts are put together by their ETag.
app.use(`${bases.storage}*`, cors({ origin: '*', exposeHeaders: ['ETag'] }), attend('storage'));
app.route(`${bases.storage}identity`, identityPool);
app.route(`${bases.storage}${BUCKET}`, objectStorage);

app.use(`${bases['sign-on']}api.php`, attend('sign-on'));
app.route(bases['sign-on'], signOn);
app.route(PICTURES, pictures);
app.route('/viewers/document', documentViewer);
app.route('/viewers/film', filmPlayer);
app.route('/viewers/model', modelViewer);
app.route('/viewers/report', report);
app.route('/push', pushProvider);
app.route('/local', local);
app.get('/', (c) => c.redirect('/app/'));
app.on('GET', ['/app', '/phone', '/company'], (c) => c.redirect(`${c.req.path}/`));
app.route('/', neighbours);
app.route('/phone/', phone);
app.route('/company/', clientFiles('/company/', 'window.vontrelSettings.SSO_DISABLE = false;'));
app.route('/app/', clientFiles('/app/'));
