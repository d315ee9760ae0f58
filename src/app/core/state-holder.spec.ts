import { effect } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { SessionScope } from '../session/session-scope';
import { StateHolder } from './state-holder';

it('emits its current value on subscription, then each new one, and clears it when the session ends', () => {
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
  TestBed.inject(SessionScope).end();
  TestBed.tick();

  expect(heard).toEqual([undefined, 'Marketing', 'Sales', undefined]);
  expect(drawn).toEqual(['Marketing', 'Sales', undefined]);
});
