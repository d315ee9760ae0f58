import { TestBed } from '@angular/core/testing';

import type { Certificate } from '../../../contract/training';
import { PagedList } from '../../core/paged-list';
import { KmxCertificatesSynchService } from './kmx-certificates-synch-service';

const document = (id: number, note = '') => ({ id, note }) as Certificate;

it('keeps a list as the user has left it, whatever is on its way', async () => {
  let stored = [document(1), document(2), document(3)];
  let asked = 0;
  const answers: (() => void)[] = [];
  const [service, list] = TestBed.runInInjectionContext(() => {
    const service = TestBed.inject(KmxCertificatesSynchService);
    const list = new PagedList<Certificate>(
      ({ page }) => {
        asked += 1;
        const reply = { data: stored.slice(page * 2 - 2, page * 2), total: stored.length };
        return new Promise((resolve) => answers.push(() => resolve(reply)));
      },
      { perPage: 2 },
    );
    service.keepInStep(list);
    return [service, list];
  });
  const arrive = async () => {
    answers.splice(0).forEach((answer) => answer());
    await new Promise((done) => setTimeout(done));
  };
  const shown = () => list.items().map(({ id, note }) => `${id}${note}`);
  void list.restart();
  await arrive();

  service.broadcast('certificateChanged', { id: 2, note: '!' });
  expect([shown(), asked]).toEqual([['1', '2!'], 1]);

  // Asked before the change, the answer would bring the old text back.
  void list.refresh();
  stored = [document(1, '?'), document(2, '!'), document(3)];
  service.broadcast('certificateChanged', { id: 1, note: '?' });
  await arrive();
  expect(shown()).toEqual(['1?', '2!']);

  // More are left than this page had.
  stored = [document(3)];
  service.broadcast('certificateDeleted', { id: 1 });
  service.broadcast('certificateDeleted', { id: 2 });
  expect(list.isEmpty()).toBe(false);
  await arrive();
  expect(shown()).toEqual(['3']);

  stored = [document(4), document(3), document(5)];
  service.broadcast('certificatesCreated', undefined);
  await arrive();
  expect(shown()).toEqual(['4', '3']);

  // The last one moves up, and there is no second page any more.
  stored = [document(3), document(5)];
  service.broadcast('certificateDeleted', { id: 4 });
  await arrive();
  expect(shown()).toEqual(['3', '5']);
});
