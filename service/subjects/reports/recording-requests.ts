/*
 * Serves the list of recordings, the details of one, and its sound. The list and the details need
 * a signed-in user with access to the app. The details contain an address with a token, and the
 * open request for the sound checks that token instead of a login.
 */
import type { AudioDetail } from '../../../src/contract/reports';
import { kept } from '../../data/kept';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { askedApp } from '../boxes/asked-app';
import type { Person } from '../people/data';
import { StoredRecording, firstRecordings } from './first-data/recordings';
import { babble } from './voice';

/** Id of the context "Sezione Coccinelle". Recordings exist only there. */
const LADYBIRDS = 601;
/**
 * In seconds. A signature is issued for this long with each request for details.
 */
const AN_HOUR = 3600;

const recordings = kept(firstRecordings);

/** Voice recordings of children. */
export const recordingRequests: Requests = {
  open: {
    'GET dizurizev/audio/file/:id': ({ params, query }) => {
      // The token is tied to one recording: a signature for 4699 doesn't open 4698. A wrong
      // signature and an unknown id get the same answer, 403.
      const isSigned = subjectOf('recording', query.signature ?? '') === params.id;
      const recording = recordings().find(({ record }) => record.id === Number(params.id));
      return isSigned && recording
        ? babble(recording.details.audio_text, recording.record.username.length)
        : new Response(null, { status: 403 });
    },
  },

  signedIn: {
    'GET dizurizev/audio/list': ({ user, query }) => {
      const records = recordingsFor(user, query).map(({ record }) => record);
      const { rows: items, total } = listed(records, query, {
        filters: {
          sentiment: ({ audio_sentiment }, wanted) => audio_sentiment === wanted,
          // The age is a lower limit, so '5' keeps children of five and older, while the mood has
          // to match exactly.
          age: ({ age }, atLeast) => age >= Number(atLeast),
        },
      });
      return { items, total };
    },

    'GET dizurizev/audio/detail/:id': ({ user, params, query }): AudioDetail => {
      const { record, details } =
        recordingsFor(user, query).find((one) => one.record.id === Number(params.id)) ??
        refuse('Questa registrazione non esiste più.', 'This recording no longer exists.');
      const signature = issueToken('recording', params.id, secondsFromNow(AN_HOUR));
      return {
        ...record,
        ...details,
        signedURL: `/server/web/dizurizev/audio/file/${params.id}?signature=${signature}`,
      };
    },
  },
};

/**
 * `askedApp` runs before the id is compared, so its check applies to each box. Other boxes have an
 * empty list, and a request for details there ends in the refusal.
 */
function recordingsFor(user: Person, query: Record<string, unknown>): StoredRecording[] {
  const { box } = askedApp(user, query, ['46']);
  return box.id === LADYBIRDS ? recordings() : [];
}
