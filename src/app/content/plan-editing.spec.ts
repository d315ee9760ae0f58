/*
 * Checks that typing survives the moment between loading newer values and rendering them. A small
 * host component binds a `PlanEditing` to a form, and the test decides through a subject when the
 * lookup is answered.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom } from 'rxjs';

import { TaskValues, taskLabels } from '../stores/task-fields';
import { VnDialog } from '../ui/dialogs/vn-dialog';
import { VnEditing } from '../ui/forms/vn-editing';
import { VnPlan } from '../ui/plan/vn-plan';
import { PlanEditing } from './plan-editing';
import { TaskForm } from './tasks/form/task-form';

const planned = (title: string): TaskValues => ({ title, description: 'Noce', start: '', end: '' });
/**
 * A subject doesn't repeat past values, so `find` must already be waiting when the test calls
 * `next`. Otherwise the loop below would never end.
 */
const answer = new Subject<TaskValues>();

@Component({
  selector: 'vn-planned',
  imports: [VnEditing, VnPlan],
  template: `<form [vnEditing]="editing"><vn-plan isTask [attachment]="editing.form()" /></form>`,
  providers: [{ provide: VnDialog, useValue: { close: vi.fn() } }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class VnPlanned {
  readonly editing = new PlanEditing(TaskForm, {
    key: () => 'task',
    record: () => planned('Fresare'),
    labels: taskLabels,
    find: () => firstValueFrom(answer),
    change: vi.fn(),
  });
}

it('keeps text that is typed right after changes by others have been loaded', async () => {
  const fixture = TestBed.createComponent(VnPlanned);
  await fixture.whenStable();
  const { editing } = fixture.componentInstance;
  const before = editing.before();
  // The loaded values equal the former ones, so the loop can recognise them by object identity
  // alone.
  answer.next(planned('Fresare'));
  while (editing.before() === before) {
    // Wait in microtasks only, since the user types before the loaded text is rendered.
    await Promise.resolve();
  }
  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  field.value = 'Forare';
  // Setting `value` from code fires no event, so the form learns of the text through this one.
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  // The field shows whether rendering has overwritten the text, and `values()` whether the form
  // has kept it.
  expect([field.value, editing.values().title]).toEqual(['Forare', 'Forare']);
});
