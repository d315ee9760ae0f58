import { TestBed } from '@angular/core/testing';

import { PagedList } from '../core/paged-list';
import { ListNews } from './list-news';

interface Document {
  id: number;
  note: string;
}

const document = (id: number, note = ''): Document => ({ id, note });

it('keeps a list up to date after changes, even if a running request returns older data', async () => {
  let stored = [document(1), document(2), document(3)];
  let asked = 0;
  const answers: (() => void)[] = [];
  const [news, list] = TestBed.runInInjectionContext(() => {
    const news = new ListNews<Document>();
    const list = new PagedList<Document>(
      ({ page }) => {
        asked += 1;
        const reply = { data: stored.slice(page * 2 - 2, page * 2), total: stored.length };
        return new Promise((resolve) => answers.push(() => resolve(reply)));
      },
      { perPage: 2 },
    );
    news.keepInStep(list);
    return [news, list];
  });
  const arrive = async () => {
    answers.splice(0).forEach((answer) => answer());
    await new Promise((done) => setTimeout(done));
  };
  const shown = () => list.items().map(({ id, note }) => `${id}${note}`);
  void list.restart();
  await arrive();

  news.broadcast('changed', { id: 2, note: '!' });
  expect([shown(), asked]).toEqual([['1', '2!'], 1]);

  // The answer to this request was read before the change, and contains the old text.
  void list.refresh();
  stored = [document(1, '?'), document(2, '!'), document(3)];
  news.broadcast('changed', { id: 1, note: '?' });
  await arrive();
  expect(shown()).toEqual(['1?', '2!']);

  // Both visible rows are deleted, but the next page has another one.
  stored = [document(3)];
  news.broadcast('deleted', { id: 1 });
  news.broadcast('deleted', { id: 2 });
  expect(list.isEmpty()).toBe(false);
  await arrive();
  expect(shown()).toEqual(['3']);

  stored = [document(4), document(3), document(5)];
  news.broadcast('created');
  await arrive();
  expect(shown()).toEqual(['4', '3']);

  // The row of the second page moves up, and that page no longer exists.
  stored = [document(3), document(5)];
  news.broadcast('deleted', { id: 4 });
  await arrive();
  expect(shown()).toEqual(['3', '5']);
});
