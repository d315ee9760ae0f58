/*
 * Runs `FileAttaching` against a fake server and storage, and observes it from three sides: what
 * is uploaded through `put`, what is sent through `post`, and which documents are broadcast as
 * changed. The mocks are shared by all tests and reset before each one. Besides plain attaching,
 * the tests cover what happens between the steps: a retry after the upload, a dialog closed during
 * it, a lost response, and signing out with an unsent link.
 */
import { WritableSignal, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { DocItem } from '../../../../contract/files';
import type { Certificate } from '../../../../contract/training';
import { ObjectStorage } from '../../../core/uploads/object-storage';
import { Auth } from '../../../session/auth';
import { HttpHandler } from '../../../session/http-handler';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { SignOutQuestion } from '../../../ui/dialogs/sign-out-question';
import { OpenTrainingIds } from '../../open-training-ids';
import { KmxCertificatesSynchService } from '../kmx-certificates-synch-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { Attachable, FileAttaching } from './file-attaching';

const certificates = [57, 58, 59].map((id) => ({ id, employee_id: 4, url: '' }) as Certificate);
/**
 * The brackets and the "#" are there to be removed: the tests expect the name "report
 * copyfinal.pdf", in which the space survives.
 */
const scan = new File(['scan'], 'report (copy)#final.pdf');

const scope = { context_id: 345, app_uid: 'app' };
const get = vi.fn();
const put = vi.fn<(key: string) => Promise<string>>();
const post = vi.fn<(url: string, body: object) => Promise<unknown>>();
let broadcasts: object[];
/**
 * Writable, so that a test can switch the category while a file is being attached.
 */
let category: WritableSignal<{ id: number }>;

beforeEach(() => {
  // A fixed time makes the storage key predictable when several documents share a file: it then
  // contains 60999 where a single document has its id.
  vi.spyOn(Date, 'now').mockReturnValue(60_999);
  get.mockReset().mockResolvedValue({ items: certificates });
  put.mockReset().mockResolvedValue('tag');
  post.mockReset().mockResolvedValue({ url: 'new', upload_type: 'UPLOADED' });
  broadcasts = [];
  category = signal({ id: 3 });
  // `post` is the same mock with and without the long timeout, so the tests count all requests,
  // whichever way they are sent.
  TestBed.configureTestingModule({
    providers: [
      { provide: Auth, useValue: { user: signal({ id: 12 }) } },
      { provide: HttpHandler, useValue: { get, post, withLongTimeout: { post } } },
      { provide: KmxCoursesSynchService, useValue: { category } },
      { provide: ObjectStorage, useValue: { ownFolder: async () => 'me', put } },
      { provide: OpenTrainingIds, useValue: { ...scope, copy: () => scope } },
    ],
  });
  // Subscribes before anything is attached, since earlier broadcasts would be missed. Keeping
  // three fields lets the expectations ignore the rest of the document.
  TestBed.inject(KmxCertificatesSynchService)
    .on('changed')
    .subscribe(({ id, url, upload_type }) => broadcasts.push({ id, url, upload_type }));
});

/**
 * The constructor needs an injection context. With `isOne`, the documents are reduced to the one
 * with id 57.
 */
const attaching = (isOne: boolean) =>
  TestBed.runInInjectionContext(
    () =>
      new FileAttaching(
        () => (isOne ? certificates.slice(0, 1) : certificates),
        () => isOne,
      ),
  );

// The rows cover the three sources of an attachment. A file from the device gets a storage key
// with the ids of the user, 12, and of the context, 345. A typed link is taken out of the text
// around it, loses the final full stop and gains a protocol. A library file is sent without its
// query string, even if that contains a second question mark.
it.each<{ chosen: Attachable; reply?: object; sent: object; type: string }>([
  {
    chosen: { device: scan },
    sent: {
      file_path: expect.stringMatching(/^cognito\/kmxdata\/12\/345\/certificate_57_\d+\.pdf$/),
      file_name: 'report copyfinal.pdf',
      type: 'single',
      is_url_attachment: false,
    },
    type: 'UPLOADED',
  },
  {
    chosen: { link: 'Guarda: www.noce.it.' },
    reply: { url: 'new', upload_type: 'external_link' },
    sent: { file_path: 'http://www.noce.it', file_name: 'N/A', type: 'single', is_url_attachment: true },
    type: 'external_link',
  },
  {
    // The response may lack `upload_type`. The lists must get the new type all the same, since the document may have
    // had a link before.
    chosen: { library: { content: 'https://a.it/file/id/7?t=1?t=2', filename: 'a.pdf' } as DocItem },
    reply: { url: 'new' },
    sent: { file_path: 'https://a.it/file/id/7', file_name: 'a.pdf', upload_type: 'RIDIRER' },
    type: 'RIDIRER',
  },
])('attaches a file or a link to one document: $sent', async ({ chosen, reply, sent, type }) => {
  if (reply) {
    post.mockResolvedValue(reply);
  }
  // Has to be created before the category changes. The address below expects `doc_cat_id=3`, the
  // category at this moment, and not the 4 that follows.
  const single = attaching(true);
  // The browser's Back button may open another category behind the dialog.
  category.set({ id: 4 });
  await single.attach(chosen);
  const address = 'kmxdata/certificates/57/file?env=production&context_id=345&app_uid=app&doc_cat_id=3';
  // Comparing the whole list of calls also proves that there was just one request.
  expect(post.mock.calls).toEqual([[expect.stringContaining(address), sent]]);
  expect(broadcasts).toEqual([{ id: 57, url: 'new', upload_type: type }]);
});

it('attaches one file to several documents, and uploads it only once if attaching has to be retried', async () => {
  post.mockRejectedValueOnce({ error: 'Come back tomorrow' });
  // Two replies for three documents. They are matched by position, so the broadcasts at the end
  // cover 57 and 58, and none is expected for 59.
  post.mockResolvedValueOnce([{ url: 'a' }, { url: 'b' }]);
  const several = attaching(false);
  await several.attach({ device: scan });
  expect([several.sending.failure()?.error, several.isAttached(), broadcasts]).toEqual([
    'Come back tomorrow',
    false,
    [],
  ]);
  // Sends again without choosing a file. The single key in `put.mock.calls` shows that the first
  // upload was reused.
  await several.send();
  expect(several.isAttached()).toBe(true);
  expect(put.mock.calls.map(([key]) => key)).toEqual([
    expect.stringMatching(/\/certificate_60999_\d+\.pdf$/),
  ]);
  // Where a single document has its id in the address, several have `false`, and the documents
  // themselves are in the body.
  expect(post).toHaveBeenLastCalledWith(
    expect.stringContaining('kmxdata/certificates/false/file?'),
    expect.objectContaining({ certificates, type: 'multiple' }),
  );
  expect(broadcasts).toEqual([
    { id: 57, url: 'a', upload_type: '' },
    { id: 58, url: 'b', upload_type: '' },
  ]);
});

it('attaches no uploaded file after the dialog was closed', async () => {
  // Replaced by the `resolve` of the promise below, so that the test decides when the upload ends.
  let arrive: (tag: string) => void = () => undefined;
  put.mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  const attached = attaching(true).attach({ device: scan });
  // The upload must be under way before the module is reset, or the test would pass without having
  // interrupted anything.
  await vi.waitFor(() => expect(put).toHaveBeenCalled());
  // Destroys the injector, which takes the place of closing the dialog.
  TestBed.resetTestingModule();
  arrive('tag');
  // Whether `attach` resolves or rejects here doesn't matter, just that nothing is sent
  // afterwards.
  await attached.catch(() => undefined);
  expect(post).not.toHaveBeenCalled();
});

/**
 * Gives all documents the same file, in an address with a query string. The name is
 * percent-encoded there, so it has to be decoded before it can be compared with the name that was
 * sent.
 */
const withFile = (name: string) =>
  certificates.map((one) => ({ ...one, url: `https://files.example/${name}?signature=7` }));

it.each([
  { what: 'the file itself', items: withFile('report%20copyfinal.pdf'), isAttached: true },
  { what: "a colleague's file", items: withFile('other.pdf'), isAttached: false },
  { what: 'an empty list', items: [], isAttached: false },
])('after a lost response, only the file itself counts as attached: $what', async ({ items, isAttached }) => {
  post.mockRejectedValue({ error: 'Lost', unanswered: true });
  // The first request finds the documents without a file, and later ones find them as they are
  // after the lost response. The order matters, since the first reply is used up by the first
  // request.
  get.mockResolvedValueOnce({ items: certificates }).mockResolvedValue({ items });
  // The failure needs its text, which would otherwise load while the test is running.
  await TestBed.inject(Translations).use('it');
  const several = attaching(false);
  await several.attach({ device: scan });
  // If the file turns out to be attached, the failure disappears as well. Otherwise it stays and
  // is still marked as unanswered.
  expect([several.isAttached(), several.sending.failure()?.unanswered]).toEqual([
    isAttached,
    isAttached ? undefined : true,
  ]);
});

it('names a link that was only typed, before signing out deletes it', async () => {
  // Sets the link without calling `attach`, so the text exists nowhere but in the form.
  attaching(true).link.set('legno.example/scheda.pdf');
  // Must be in place before the question is asked, as the message is read from the arguments of
  // this call.
  const ask = vi.spyOn(TestBed.inject(DialogBoxService), 'showGenericDialog').mockResolvedValue('');
  await TestBed.inject(SignOutQuestion).mayGiveUp(new AbortController().signal);
  expect(ask.mock.lastCall?.[0].message).toContain('«legno.example/scheda.pdf»');
});
