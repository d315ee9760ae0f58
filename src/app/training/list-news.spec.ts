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

  // Request the list before document 1 changes below. The response arrives after that, but still has the old note.
  void list.refresh();
  stored = [document(1, '?'), document(2, '!'), document(3)];
  news.broadcast('changed', { id: 1, note: '?' });
  await arrive();
  expect(shown()).toEqual(['1?', '2!']);

  // Delete both documents of the first page. Document 3 of the second page remains.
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

  // Delete document 4. Document 5 moves from the second page to the first.
  stored = [document(3), document(5)];
  news.broadcast('deleted', { id: 4 });
  await arrive();
  expect(shown()).toEqual(['3', '5']);
});
