/*
 * Runs one sequence of responses through `BoxNames` and reads the outcome from the open box, whose
 * two names follow the `boxChanged` events.
 */
import { TestBed } from '@angular/core/testing';

import { BoxSyncService } from '../core/box-sync-service';
import { rootBox } from '../core/open-box';
import { BoxNames } from './box-names';
import { BoxesSynchronizer } from './boxes-synchronizer';

it('tells all views the latest name of a box, even if responses overtake each other or lack it', () => {
  const boxNames = TestBed.inject(BoxNames);
  const boxesSynchronizer = TestBed.inject(BoxesSynchronizer);
  const open = TestBed.inject(BoxSyncService);
  open.set({ ...rootBox, objid: 5, realPlaceId: 1, name: 'Kitchen', place_name: 'Workshop' });
  const shown = () => [open.value()?.name, open.value()?.place_name];
  // The order of these calls ranks the responses: they get the numbers 1, 2 and 3, so `late`
  // outranks `early` although it is answered first.
  const [first, early, late] = [boxNames.request(), boxNames.request(), boxNames.request()];

  first({ id: 5, name: 'Kitchen' });
  first({ id: 1, name: 'Workshop' });
  expect(late({ id: 5, name: 'New kitchen' })).toEqual({ id: 5, name: 'New kitchen' });
  late({ id: 1, name: 'New workshop' });
  expect(shown()).toEqual(['New kitchen', 'New workshop']);
  expect(early({ id: 5, name: 'Kitchen' })).toEqual({ id: 5, name: 'New kitchen' });
  expect(boxNames.request()({ id: 5, name: '' })).toEqual({ id: 5, name: 'New kitchen' });

  // This request takes its number before the broadcast, which stores the saved name under a higher
  // one. Its response therefore can't bring back 'New kitchen'.
  const beforeSaving = boxNames.request();
  boxesSynchronizer.broadcast('boxChanged', { id: 5, name: 'Bathroom' });
  expect(beforeSaving({ id: 5, name: 'New kitchen' }).name).toBe('Bathroom');
  expect(shown()).toEqual(['Bathroom', 'New workshop']);
});
