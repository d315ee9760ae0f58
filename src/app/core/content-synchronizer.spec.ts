import { TestBed } from '@angular/core/testing';

import { ContentSynchronizer, Item } from './content-synchronizer';
import { PagedList } from './paged-list';

it('keeps a changed title when an answer from before the change arrives', async () => {
  const item = { type: 'image', id: 7 } as const;
  let title = 'Noce';
  let arrive = (): void => undefined;
  const arrived = new Promise<void>((resolve) => (arrive = resolve));
  const synchronizer = TestBed.inject(ContentSynchronizer);
  const list = TestBed.runInInjectionContext(() => {
    const pictures = new PagedList<Item & { title: string }>(async () => {
      const rows = [{ ...item, title }];
      await arrived;
      return rows;
    });
    synchronizer.keepInStep(pictures, 'media');
    return pictures;
  });
  const late = list.restart();
  title = 'Rovere';
  synchronizer.broadcast('itemChanged', { ...item, title });
  arrive();
  await late;
  await vi.waitFor(() => expect(list.items()).toEqual([{ ...item, title: 'Rovere' }]));
});
