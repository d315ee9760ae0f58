/*
 * Runs `Upload` against a fake storage that logs its requests and fails at chosen ones, then
 * compares the log with the expected order. Timers are faked, so the pauses between retries take
 * no real time. Together the cases cover the split into parts, retries, continuing after a stop,
 * being offline, refusals and cancelling.
 */
import { HttpErrorResponse } from '@angular/common/http';

import { ObjectStorage } from './object-storage';
import { Upload } from './upload';

const MEGABYTE = 1024 ** 2;
/**
 * `HttpClient` reports status 0 when no response arrived, as with a lost connection.
 */
const broken = new HttpErrorResponse({ status: 0 });
/**
 * A 404 during an upload in parts makes `Upload` ask `has`, and start over with a new id if the
 * object isn't there.
 */
const forgotten = new HttpErrorResponse({ status: 404 });

/** A storage that records its `requests`. `faults` maps the number of a request to the error that it causes. */
function storageWith(faults: Record<number, unknown>) {
  const requests: string[] = [];
  const answer = async (what: string, reply?: string) => {
    requests.push(what);
    // The request is already logged at this point, so the numbers in `faults` start at 1. They
    // count requests of all kinds, including `begin` and repeated parts.
    const fault = faults[requests.length];
    if (fault) {
      throw fault;
    }
    return reply;
  };
  const storage = {
    ownFolder: async () => 'me',
    begin: () => answer('begin', `id ${requests.length}`),
    // Logs the part number from the query, or "whole" for a file sent without parts.
    put: (_key: string, { query = '' }) => answer(/Number=(\d+)/.exec(query)?.[1] ?? 'whole', 'tag'),
    complete: (_key: string, _id: string, tags: string[]) => answer(`all ${tags.length}`),
    has: async () => false,
    drop: () => answer('drop'),
  };
  return { requests, storage: storage as unknown as ObjectStorage };
}

function uploadOf(megabytes: number, storage: ObjectStorage): Upload {
  // Only `size` decides on the number of parts, so no real data is needed. The empty `Blob` can
  // still be read, which keeps `Upload` from reporting an unreadable file.
  const file = { name: 'film.mp4', type: 'video/mp4', size: megabytes * MEGABYTE, slice: () => new Blob() };
  return new Upload(file as unknown as File, () => 'me/film.mp4', storage, { get: () => 'Failed' });
}

describe('an upload', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // Parts have 10 MB. A file of exactly 10 MB still goes in one piece, while 25 MB make three
  // parts, the last one of 5 MB.
  it.each([
    { name: 'in one piece', size: 10, faults: {}, requests: 'whole' },
    { name: 'in parts', size: 25, faults: {}, requests: 'begin 1 2 3 all 3' },
    {
      name: 'with failures between its parts',
      size: 25,
      faults: { 3: broken, 5: broken },
      requests: 'begin 1 2 2 3 3 all 3',
    },
    { name: 'with a failure at its end', size: 15, faults: { 4: broken }, requests: 'begin 1 2 all 2 all 2' },
    {
      name: 'that the storage has forgotten',
      size: 15,
      faults: { 3: forgotten },
      requests: 'begin 1 2 begin 1 2 all 2',
    },
    // Each part from the second on fails once. The upload does not give up, since a part succeeds in between.
    {
      name: 'over a bad connection',
      size: 65,
      faults: { 3: broken, 5: broken, 7: broken, 9: broken, 11: broken, 13: broken },
      requests: 'begin 1 2 2 3 3 4 4 5 5 6 6 7 7 all 7',
    },
  ])(
    'uploads a file $name, and repeats no part that the storage still has',
    async ({ size, faults, requests: expected }) => {
      const { requests, storage } = storageWith(faults);
      const upload = uploadOf(size, storage);
      // Not awaited, because `run` may wait for a timer that fires only when the next line
      // advances the clock.
      void upload.run();
      await vi.runAllTimersAsync();
      expect(upload.fileKey()).toBe('me/film.mp4');
      expect(requests.join(' ')).toBe(expected);
    },
  );

  it('stops after several failures, and continues with the same part when it is run again', async () => {
    // Part 1 arrives in the first try, so counting starts at the first failure of part 2. Four
    // pauses follow, and the fifth failure ends the run.
    const { requests, storage } = storageWith({ 3: broken, 4: broken, 5: broken, 6: broken, 7: broken });
    const upload = uploadOf(25, storage);
    void upload.run();
    await vi.runAllTimersAsync();
    expect([upload.failure()?.error, upload.isRunning()]).toEqual(['Failed', false]);
    void upload.run();
    await vi.runAllTimersAsync();
    expect(upload.failure()).toBeUndefined();
    expect(requests.join(' ')).toBe('begin 1 2 2 2 2 2 2 3 all 3');
  });

  it('keeps trying as long as the device is offline', async () => {
    // Offline pauses last 8 seconds, so at most 16 tries fit into the 120 seconds below, and all
    // of them fail.
    const faults = Object.fromEntries([...Array(16).keys()].map((turn) => [turn + 1, broken]));
    const { storage } = storageWith(faults);
    const upload = uploadOf(1, storage);
    const connection = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    void upload.run();
    // Online, the upload would have given up after pauses of 1 + 2 + 4 + 8 = 15 seconds.
    await vi.advanceTimersByTimeAsync(120_000);
    expect(upload.isRunning()).toBe(true);
    connection.mockRestore();
    await vi.runAllTimersAsync();
    expect(upload.fileKey()).toBe('me/film.mp4');
  });

  it('does not retry after a refusal, or after it was cancelled', async () => {
    // This isn't an `HttpErrorResponse`, so its own text is shown instead of the general "Failed".
    const refused = storageWith({ 1: { error: 'No storage for you' } });
    const upload = uploadOf(1, refused.storage);
    void upload.run();
    await vi.runAllTimersAsync();
    expect([upload.failure()?.error, refused.requests.length]).toEqual(['No storage for you', 1]);

    const cancelled = storageWith({ 3: broken });
    const other = uploadOf(25, cancelled.storage);
    void other.run();
    // Part 2 has failed by now and the first pause of 1000 ms is still running. `cancel` must end
    // that pause without another try, and drop the part that arrived.
    await vi.advanceTimersByTimeAsync(500);
    other.cancel();
    await vi.runAllTimersAsync();
    expect(cancelled.requests.join(' ')).toBe('begin 1 2 drop');
    expect(other.fileKey()).toBeUndefined();
  });
});
