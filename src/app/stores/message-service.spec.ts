/*
 * Checks how `find` tells a deleted message from an answer that proves nothing. The setup lists 9,
 * 7 and 4, so that `MessageService` remembers 7 as the next newer message of 4. The tests then
 * answer the requests of `find` one by one.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import type { Message } from '../../contract/messages';
import { MessageService } from './message-service';

const row = (id: string) => ({ id, objid: 5, content: id }) as Message;

let service: HttpTestingController;
let messages: MessageService;

beforeEach(async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  service = TestBed.inject(HttpTestingController);
  messages = TestBed.inject(MessageService);
  const listed = messages.get({ id: 5, per_page: 3 });
  await answer(undefined, ['9', '7', '4']);
  await listed;
});

async function answer(last_id: string | undefined, ids: readonly string[]): Promise<void> {
  // `find` sends its next request only after processing the previous answer, so wait until it is
  // there.
  const asked = await vi.waitFor(() => service.expectOne(({ url }) => url.endsWith('context/5/messages')));
  expect(asked.request.params.get('last_id') ?? undefined).toBe(last_id);
  asked.flush(ids.map((id) => row(id)));
}

it('looks for an old message below the one above it, and for a missing one in the whole list', async () => {
  const found = messages.find(row('4'));
  await answer('7', ['4']);
  expect(await found).toMatchObject({ id: '4' });

  const missing = messages.find(row('4'));
  await answer('7', []);
  // The last row, 7, has no `nextpage`, so the list is complete and 4 must have been deleted.
  await answer(undefined, ['9', '7']);
  expect(await missing).toBeUndefined();
});

it('an answer without any message tells nothing', async () => {
  const unknown = messages.find(row('4'));
  await answer('7', []);
  await answer(undefined, []);
  expect(await unknown).toMatchObject({ id: '4' });
});
