/*
 * Sends drag events to elements outside the component, which listens on `window`, and checks
 * whether the page is covered, whether the browser's own action is prevented, and which files are
 * emitted.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { VnDropArea } from './vn-drop-area';

let fixture: ComponentFixture<VnDropArea>;
let handed: readonly File[][];
const [header, main] = ['header', 'main'].map((name) => document.createElement(name));
const file = new File(['words'], 'words.txt');

beforeEach(() => {
  document.body.append(header, main);
  fixture = TestBed.createComponent(VnDropArea);
  handed = [];
  fixture.componentInstance.dropped.subscribe((files) => (handed = [...handed, [...files]]));
});

/**
 * Uses a plain event, because the `dataTransfer` of a real `DragEvent` is read-only. It must
 * bubble to reach `window`, and be cancelable, or `defaultPrevented` would stay false.
 */
function send(type: string, target: Element, types = ['Files']): Event {
  const dataTransfer = { types, files: types.includes('Files') ? [file] : [] };
  const event = Object.assign(new Event(type, { bubbles: true, cancelable: true }), { dataTransfer });
  target.dispatchEvent(event);
  fixture.detectChanges();
  return event;
}

const isCovered = () => fixture.nativeElement.querySelector('p') !== null;

it('covers the page until the files leave the window, not just one element', () => {
  send('dragenter', header);
  send('dragover', header);
  expect(send('dragenter', main).defaultPrevented).toBe(true);
  // `main` has been entered by now, so leaving `header` doesn't mean that the files have left the
  // window.
  send('dragleave', header);
  expect(isCovered()).toBe(true);
  send('dragleave', main);
  expect(isCovered()).toBe(false);
});

it.each([
  { what: 'files', takes: true, keptFromBrowser: true },
  { what: 'files for something else', disabled: true, takes: false, keptFromBrowser: true },
  { what: 'text', types: ['text/plain'], takes: false, keptFromBrowser: false },
  { what: 'a picture of the page', from: main, takes: false, keptFromBrowser: false },
])('$what: taken $takes', ({ types, disabled = false, from, takes, keptFromBrowser }) => {
  fixture.componentRef.setInput('disabled', disabled);
  if (from) {
    // The later events list "Files" too, but this makes `main` their source. It is still connected
    // to the page, so they don't count as files from outside.
    send('dragstart', from);
  }
  expect(send('dragover', main, types).defaultPrevented).toBe(keptFromBrowser);
  expect(isCovered()).toBe(takes);
  expect(send('drop', main, types).defaultPrevented).toBe(keptFromBrowser);
  expect(isCovered()).toBe(false);
  expect(handed).toEqual(takes ? [[file]] : []);
});
