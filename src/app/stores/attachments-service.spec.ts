/*
 * Runs `AttachmentsService` against a simulated HTTP backend: the tests inspect each request and
 * answer it by hand, so a promise of the service is awaited only after its requests have been
 * answered.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { TaskDetail } from '../../contract/tasks';
import type { Upload } from '../core/uploads/upload';
import { AttachmentsService } from './attachments-service';

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
});

it('submits a homework answer with the storage key of the uploaded file', async () => {
  const task = { id: 7 } as TaskDetail;
  const fileKey = 'cognito/vn-tasks/3/106/attachment_7_60.pdf';
  // The name differs from the key on purpose: the key must arrive unchanged, while the name loses
  // its parentheses.
  const upload = { file: new File([], 'cognito (1).pdf'), fileKey: signal(fileKey) } as unknown as Upload;
  const sent = TestBed.inject(AttachmentsService).sumbitNewTaskAnswer(task, upload, 106);

  const request = TestBed.inject(HttpTestingController).expectOne({ method: 'POST' });
  expect(request.request.url).toMatch(/\/tasks\/homework\/7\/answer\?env=production$/);
  expect(request.request.body).toEqual({
    file_path: fileKey,
    file_name: 'cognito 1.pdf',
    context_id: 106,
    attachment: task,
  });
  request.flush({});
  await sent;
});

// `next` is the page size of the second request: the total if the service tells it, otherwise 400,
// twice the first 200.
it.each([
  { total: 230, next: '230' },
  { total: undefined, next: '400' },
])('loads all answers when the first request returns only a part of $total', async ({ total, next }) => {
  const answers = TestBed.inject(AttachmentsService).getTaskAnswers(7, 106);
  const service = TestBed.inject(HttpTestingController);
  const send = (perPage: string, count: number) =>
    service
      .expectOne(({ params }) => params.get('per_page') === perPage)
      .flush({ items: Array.from({ length: count }, (_, id) => ({ id })), total });
  send('200', 200);
  // The second request follows only once the first response has been processed, and `expectOne`
  // throws until then.
  await vi.waitFor(() => send(next, 230));
  // 230 rather than 430, as the second response contains the first 200 answers again.
  expect((await answers).items).toHaveLength(230);
});
