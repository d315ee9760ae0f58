/*
 * Checks that a `StateHolder` reaches a subscriber and a signal effect alike, even when the same
 * object is set again after a change to one of its fields.
 */
import { effect } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { StateHolder } from './state-holder';

it('emits its current value on subscription, then each new one', () => {
  const holder = TestBed.runInInjectionContext(() => new StateHolder<{ name: string }>());
  const heard: unknown[] = [];
  const drawn: unknown[] = [];
  TestBed.runInInjectionContext(() => effect(() => drawn.push(holder.value()?.name)));
  const box = { name: 'Marketing' };

  holder.changes.subscribe((value) => heard.push(value?.name));
  holder.set(box);
  TestBed.tick();
  box.name = 'Sales';
  holder.set(box);
  TestBed.tick();
  holder.set(undefined);
  TestBed.tick();

  expect(heard).toEqual([undefined, 'Marketing', 'Sales', undefined]);
  // The effect first runs at the first `tick`, after `set(box)`, so the initial `undefined` is
  // missing here.
  expect(drawn).toEqual(['Marketing', 'Sales', undefined]);
});
