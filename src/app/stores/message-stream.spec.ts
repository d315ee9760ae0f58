/*
 * Drives a `MessageStream` through the HTTP testing backend, so that each test decides when and in
 * what order requests are answered. Tests start stream methods without awaiting them, because a
 * call can't finish before its request is answered. `asked` then takes the pending request and
 * checks its query, and `answer` responds and waits until the stream has processed the rows.
 * Changes from elsewhere on the page are simulated through the synchronizers in `TestBed`, which
 * the stream shares with the tests.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { Message } from '../../contract/messages';
import { ContentSynchronizer } from '../core/content-synchronizer';
import { FailedChanges } from '../core/failed-changes';
import { MessageSyncService } from '../core/message-sync-service';
import { nextFrame } from '../core/next-frame';
import { Translations } from '../startup/translations';
import { MessageStream } from './message-stream';

let service: HttpTestingController;
let stream: MessageStream;

beforeEach(async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  service = TestBed.inject(HttpTestingController);
  await TestBed.inject(Translations).use('en');
  // The fields and the constructor of the stream call `inject` and `takeUntilDestroyed`, which
  // need an injection context.
  stream = TestBed.runInInjectionContext(() => new MessageStream());
});

/**
 * Rows pass through several promises, and without a search also through `Drawing`, before they are
 * listed. Waiting for a frame and then a timer lets these steps finish before the test looks at
 * the stream.
 */
const settled = async () => {
  await nextFrame();
  await new Promise((done) => setTimeout(done));
};
/**
 * Builds rows with descending ids. `page(20, 18, true)` returns 20, 19 and 18, with `nextpage`
 * only on 18, since the stream reads `hasOlder` from the last row.
 */
const page = (first: number, last: number, nextpage?: true) =>
  Array.from({ length: first - last + 1 }, (_, at) => ({ id: String(first - at) }) as Message).map(
    (row, at, { length }) => ({ ...row, ...(at === length - 1 && nextpage && { nextpage }) }),
  );
const ids = () => stream.rows().map(({ id }) => Number(id));

/** Returns the only pending request, after checking its query. */
function asked(query: Record<string, unknown>): TestRequest {
  // `expectOne` also fails if several requests are pending, so each use proves that the stream has
  // sent no additional one.
  const request = service.expectOne(() => true);
  const { params } = request.request;
  expect(Object.fromEntries(params.keys().map((key) => [key, params.get(key)]))).toEqual(query);
  return request;
}

async function answer(request: TestRequest, rows: unknown): Promise<void> {
  request.flush(rows as Message[]);
  await settled();
}

async function open(id: number, rows: unknown): Promise<void> {
  stream.open({ id });
  await answer(asked({ id: String(id), per_page: '15' }), rows);
}

it('drops late responses for a box that the user has left', async () => {
  await open(7, page(30, 16, true));
  void stream.more();
  void stream.catchUp();
  // `match` takes both requests out of the pending ones. Otherwise `asked` would find three below
  // instead of just the one for box 8.
  const late = service.match(() => true);
  expect(late).toHaveLength(2);
  stream.open({ id: 8 });
  const first = asked({ id: '8', per_page: '15' });
  await answer(late[0], page(15, 1));
  await answer(late[1], page(32, 31));
  expect(ids()).toEqual([]);
  await answer(first, page(3, 2));
  expect(ids()).toEqual([3, 2]);
  expect(stream.hasOlder()).toBe(false);
});

it('contains each message once, even if responses overlap', async () => {
  await open(7, page(20, 18, true));
  void stream.catchUp();
  const newer = asked({ id: '7', last_id: '20', reverse: 'true' });
  // Calls during a request cause only one further request, however many there are.
  void stream.catchUp();
  void stream.catchUp();
  // 20 is listed already, so it must not appear twice. The follow-up request starts from 22, the
  // newest row by then.
  await answer(newer, page(22, 20));
  await answer(asked({ id: '7', last_id: '22', reverse: 'true' }), page(23, 22));
  expect(ids()).toEqual([23, 22, 21, 20, 19, 18]);

  // After a message was deleted, older ones are requested from the last remaining row on.
  TestBed.inject(MessageSyncService).broadcast('messageDeleted', { id: '18', extratype: '' });
  // `hasOlder` is stored beside the rows, so it stays true although 18, the row that had
  // `nextpage`, is gone.
  expect(stream.hasOlder()).toBe(true);
  void stream.more();
  // This call returns at once, since `older` is still under way.
  void stream.more();
  await answer(asked({ id: '7', last_id: '19', per_page: '15' }), page(17, 16));
  expect(ids()).toEqual([23, 22, 21, 20, 19, 17, 16]);
  expect(stream.hasOlder()).toBe(false);
  service.verify();
});

it("announces attachments of other users, but not those that the user's own message has announced", async () => {
  const synchronizer = TestBed.inject(ContentSynchronizer);
  const arrived: string[] = [];
  synchronizer.on('itemsOutdated').subscribe((family) => arrived.push(family));
  await open(7, page(20, 18));
  // The stream remembers 22 as the user's own message, so its "media" isn't announced again below.
  // Only "files" of 21 is.
  synchronizer.broadcast('itemsAdded', { family: 'media', message: '22' });
  void stream.catchUp();
  const [own, other] = page(22, 21);
  const rows = [
    { ...own, extratype: 'media' },
    { ...other, extratype: 'files' },
  ];
  await answer(asked({ id: '7', last_id: '20', reverse: 'true' }), rows);
  expect(arrived).toEqual(['files']);
});

it('keeps its rows when a request fails, and can retry it', async () => {
  await open(7, page(20, 18, true));
  void stream.more();
  asked({ id: '7', last_id: '18', per_page: '15' }).error(new ProgressEvent('broken'));
  await settled();
  expect(stream.older.failure()).toBeTruthy();
  expect(stream.older.underWay()).toBe(false);
  // `more` determines `last_id` before the request starts, so the retry asks for messages older
  // than 18 again.
  void stream.older.retry();
  await answer(asked({ id: '7', last_id: '18', per_page: '15' }), page(17, 16));
  expect(ids()).toEqual([20, 19, 18, 17, 16]);

  // A phone wakes up: the connection returns while the request that was sent offline is still failing.
  void stream.catchUp();
  // The second call only sets `hasNews`. That makes `catchUp` try once more after the failure,
  // without a call to `retry`.
  void stream.catchUp();
  asked({ id: '7', last_id: '20', reverse: 'true' }).error(new ProgressEvent('broken'));
  await settled();
  await answer(asked({ id: '7', last_id: '20', reverse: 'true' }), page(21, 21));
  expect(ids()).toEqual([21, 20, 19, 18, 17, 16]);

  // The service may refuse to list newer messages while there are none.
  void stream.catchUp();
  await answer(asked({ id: '7', last_id: '21', reverse: 'true' }), { error: 'No messages' });
  expect([stream.newer.failure(), ids()[0]]).toEqual([undefined, 21]);
});

it('loads messages that were written during the first request, even after a retry', async () => {
  stream.open({ id: 7 });
  // While the first page is loading, this only notes that there is news. `open` asks for newer
  // messages afterwards, but not if the first page has failed, as `verify` shows below.
  void stream.catchUp();
  await answer(asked({ id: '7', per_page: '15' }), { error: 'Not now' });
  expect(stream.loading.failure()?.error).toBe('Not now');
  service.verify();
  // After a failed first page, `catchUp` repeats that request instead of asking for newer
  // messages, as there is no row to start from.
  void stream.catchUp();
  await answer(asked({ id: '7', per_page: '15' }), page(20, 18));
  stream.open({ id: 7 });
  void stream.catchUp();
  await answer(asked({ id: '7', per_page: '15' }), page(20, 18));
  await answer(asked({ id: '7', last_id: '20', reverse: 'true' }), page(21, 21));
  expect(ids()).toEqual([21, 20, 19, 18]);
});

it('loads listed messages again, as far down as the list goes, without losing what changes meanwhile', async () => {
  const synchronizer = TestBed.inject(MessageSyncService);
  const change = (id: string, content: string) => synchronizer.broadcast('messageChanged', { id, content });
  const contents = () => Object.fromEntries(stream.rows().map(({ id, content }) => [id, content]));
  const changed = (rows: Message[]) => rows.map((row) => ({ ...row, content: `New ${row.id}` }));
  await open(7, page(20, 18, true));
  change('20', 'Old 20');

  // An empty answer proves nothing, and a failure leaves everything as it was.
  void stream.catchUp(true);
  await answer(asked({ id: '7', per_page: '18' }), []);
  expect(ids()).toEqual([20, 19, 18]);
  void stream.catchUp(true);
  await answer(asked({ id: '7', per_page: '18' }), page(22, 20, true));
  asked({ id: '7', last_id: '20', per_page: '21' }).error(new ProgressEvent('broken'));
  await settled();
  expect(contents()).toEqual({ 20: 'Old 20', 19: '', 18: '' });

  // The failed request kept `renewed` behind `missed`. Therefore the next `catchUp` reads the
  // listed messages again, even without its argument.
  expect(stream.isOutdated()).toBe(true);
  void stream.catchUp();
  const first = asked({ id: '7', per_page: '18' });
  // This change arrives during the request. The answer has "New 20", but `renew` keeps what
  // differs from the row as it was when the request started, so "Own 20" wins.
  change('20', 'Own 20');
  const heard: string[] = [];
  synchronizer.on('messageChanged').subscribe(({ content }) => heard.push(content!));
  await answer(first, changed(page(22, 20, true)));
  // 19 is missing between others, so it was deleted.
  await answer(asked({ id: '7', last_id: '20', per_page: '21' }), changed(page(18, 17, true)));
  // 17 is in the answer but wasn't listed, so it isn't added. 22 and 21 are newer than 20, the top
  // row at the start, so `askNewer` puts them above it.
  expect(contents()).toEqual({ 22: 'New 22', 21: 'New 21', 20: 'Own 20', 18: 'New 18' });
  // Only rows that were listed before are broadcast, and only if their text differs from the one
  // at the start. 20 went from "Old 20" to "Own 20", and 18 from no text to "New 18".
  expect(heard).toEqual(['Own 20', 'New 18']);
  expect(stream.isOutdated()).toBe(false);
  void stream.catchUp();
  // The stream is up to date again, so this is an ordinary request for messages newer than 22.
  await answer(asked({ id: '7', last_id: '22', reverse: 'true' }), []);
  service.verify();
});

it("limited to an author, accepts only that author's messages in the box or below", async () => {
  // Requests use `authoruid`, whereas `mayHold` compares `author_id` with the `user_id` of a
  // notice.
  stream.open({ id: 7, author: { author_id: 3, authoruid: 'carla' } });
  const query = { id: '7', per_page: '15', 'search-type': 'person', 'search-by-user-uid': 'carla' };
  await answer(asked(query), page(2, 1));
  expect(ids()).toEqual([2, 1]);

  const upper_contexts = [9, 7];
  expect(stream.mayHold({ user_id: 3, upper_contexts })).toBe(true);
  expect(stream.mayHold({})).toBe(true);
  expect(stream.mayHold({ user_id: 4, upper_contexts })).toBe(false);
  expect(stream.mayHold({ user_id: 3, upper_contexts: [8] })).toBe(false);
});

it('drops what is gone after each failed change, except for a message in which the user is writing', async () => {
  const written = signal('29');
  // The stream from `beforeEach` hears of failed changes too, but sends no request, because it has
  // no rows to load again.
  stream = TestBed.runInInjectionContext(() => new MessageStream((id) => id === written()));
  await open(7, page(30, 28));
  const fail = async (rows: unknown) => {
    TestBed.inject(FailedChanges).tell();
    const pending = await vi.waitFor(() => service.expectOne(() => true));
    await answer(pending, rows);
  };
  await fail([]);
  expect(ids()).toEqual([30, 29, 28]);
  // The only row, 28, has no `nextpage`, so the answer covers the whole list and both 30 and 29
  // count as gone. 29 stays because `isHeld` returns true for it.
  await fail(page(28, 28));
  expect(ids()).toEqual([29, 28]);
  // A newer message that arrives with the answer is announced, but not added.
  await fail([...page(31, 31), ...page(28, 28)]);
  expect(ids()).toEqual([29, 28]);
  // `rows` is computed and calls `isHeld`, which reads this signal. So 29 disappears without
  // another request once the user has stopped writing.
  written.set('');
  expect(ids()).toEqual([28]);
});
