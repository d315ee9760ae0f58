/*
 * Follows one list through filling, merging and removal, each step building on the items left by
 * the previous one.
 */
import { ListStore } from './list-store';

interface Note {
  id: number;
  title?: string;
  date?: string;
}

it('adds, updates and removes items by id', () => {
  const notes = new ListStore<Note>('title');
  notes.setInitialArray([
    { id: 12, title: 'Orari', date: 'lunedì' },
    { id: 13, title: 'Misure' },
  ]);

  notes.pushIntoArray([
    { id: 12, title: 'Turni', date: 'martedì' },
    { id: 14, title: 'Spesa' },
    { id: 14, title: 'Lista della spesa' },
    { id: 0, title: 'Senza id' },
  ]);
  // Only the title may be overwritten, so 12 keeps its date; the second 14 updates the first, and
  // id 0 is skipped as falsy.
  expect(notes.items()).toEqual([
    { id: 12, title: 'Turni', date: 'lunedì' },
    { id: 13, title: 'Misure' },
    { id: 14, title: 'Lista della spesa' },
  ]);

  notes.takeOutArray([{ id: 13 }, { id: 99 }]);
  expect(notes.items().map(({ id }) => id)).toEqual([12, 14]);
});
