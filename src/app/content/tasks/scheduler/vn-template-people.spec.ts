/*
 * Checks that both selects stay valid while the members are still loading, and that a person
 * missing from the loaded members then invalidates theirs. The Subject holds the answer back until
 * the test emits it.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom } from 'rxjs';

import type { Member } from '../../../../contract/people';
import { GroupSrv } from '../../../stores/group-srv';
import { PeopleSrv } from '../../../stores/people-srv';
import { newValues } from './template-values';
import { VnTemplatePeople } from './vn-template-people';

it('accepts the chosen people until the loaded members show that one has left', async () => {
  const members = new Subject<Partial<Member>[]>();
  TestBed.configureTestingModule({
    providers: [
      { provide: GroupSrv, useValue: { getGroups: async () => [] } },
      { provide: PeopleSrv, useValue: { getPeopleByGroups: () => firstValueFrom(members) } },
    ],
  });
  const fixture = TestBed.createComponent(VnTemplatePeople);
  const values = { ...newValues(), groups: [{ id: 4, name: 'Membri' }], assigned_to: '1', responsible: '2' };
  fixture.componentRef.setInput('form', { before: newValues, values: () => values, write: vi.fn() });
  fixture.componentRef.setInput('boxId', 1);
  await fixture.whenStable();
  const areComplete = () =>
    [...fixture.nativeElement.querySelectorAll('select')].map((select) => select.checkValidity());
  expect(areComplete()).toEqual([true, true]);
  // A Subject doesn't replay, so this must come after the component has asked for the members.
  // Only person 1 is in the answer, which leaves the responsible '2' without an option.
  members.next([{ idu: 1, name: 'Anna', surname: 'Ferri' }]);
  await vi.waitFor(() => expect(areComplete()).toEqual([true, false]));
});
