/*
 * Drives `Streamdatasynch` through the real box services and checks which box is published and
 * when the `BoxScope` ends. Opening box 5, refreshing it, opening box 6 and going to the root
 * build on each other, so their order matters.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import type { Box } from '../../contract/boxes';
import { BoxScope } from './box-scope';
import { BoxSyncService } from './box-sync-service';
import { rootBox } from './open-box';
import { Streamdatasynch } from './streamdatasynch';

const reply = (changes: Partial<Box>) => ({ ...rootBox, id: 5, place_id: 1, ...changes }) as unknown as Box;

it('empties the lists of a box when another one opens, but not when the box is refreshed', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const streamdatasynch = TestBed.inject(Streamdatasynch);
  const box = TestBed.inject(BoxSyncService).value;
  const emptied: unknown[] = [];
  TestBed.inject(BoxScope).join(() => emptied.push(box()?.objid));

  streamdatasynch.setMainData(reply({ name: 'Cucina' }));
  streamdatasynch.setMainDetails(5, { ...rootBox, edit: '1', placetype: 'context' });
  streamdatasynch.setMainData(reply({ name: 'Cucina Rossi', edit: '0' }));
  // The kept details are spread last in `setMainData`, so the old `edit` of '1' wins over the '0'
  // in the reply.
  expect(box()).toMatchObject({ objid: 5, name: 'Cucina Rossi', placetype: 'context', edit: '1' });
  expect(emptied).toEqual([undefined]);

  streamdatasynch.setMainData(reply({ id: 6 }));
  // Late details for box 5 are dropped, since 6 is open by now.
  streamdatasynch.setMainDetails(5, { ...rootBox, placetype: 'place' });
  expect(box()).toMatchObject({ objid: 6, placetype: '' });
  streamdatasynch.setMainDatatoOxel();
  expect(emptied).toEqual([undefined, 5, 6]);
});
