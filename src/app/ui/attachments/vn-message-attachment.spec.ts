/*
 * Renders `VnMessageAttachment` with made-up messages and checks the result in the DOM. `show`
 * builds the message and waits until the component is stable, and `count` condenses the page into
 * strings such as "2 tile". The tests cover which view each type gets, the fallback title, the
 * "Show more" button and the request that a click on a tile sends.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import type { Attachment } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import { Broadcaster, ViewerRequest } from '../../core/broadcaster';
import { Translations } from '../../startup/translations';
import { VnMessageAttachment } from './vn-message-attachment';

/**
 * Basis of each attachment in `show`, where `type`, `id` and the properties of a single test are
 * laid over it.
 */
const values = { title: 'Title', filename: 'File', content: '', link: '', res_link: '', start: '', end: '' };

/** Counts the rendered views by element name, such as "4 vn-attachment-file". */
function count(page: HTMLElement): string[] {
  // Direct children of the host are counted too, so an unexpected "Show more" button would appear
  // as "1 button" and fail the test.
  const names = Array.from(page.querySelectorAll('.gallery button, :scope > :not(.gallery)')).map(
    (element) => (element.closest('.gallery') ? 'tile' : element.localName),
  );
  // The `Set` keeps the order of first appearance, so the expected views must be in page order:
  // tiles come before the list.
  return [...new Set(names)].map((name) => `${names.filter((other) => other === name).length} ${name}`);
}

async function show(types: string[], more: object = {}) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  // The texts must be loaded before the component is created, since tests compare English words.
  await TestBed.inject(Translations).use('en');
  // The id is the position in `types`, starting at 0. `more` comes last, so even a property that
  // is `undefined` there replaces the default.
  const attachments = types.map((type, id) => ({ ...values, type, id, ...more }) as Attachment);
  const message = { id: '1', objid: 152, attachments } as Message;
  const fixture = TestBed.createComponent(VnMessageAttachment, {
    bindings: [inputBinding('message', () => message)],
  });
  await fixture.whenStable();
  return { fixture, page: fixture.nativeElement as HTMLElement };
}

const several = (amount: number, type: string) => Array<string>(amount).fill(type);

// Five tasks give four views and no button, because `exceededAttachments` is 0 for tasks. An
// unknown type becomes a link through `plain`, and `dropbox-image` becomes a tile because its name
// ends with "image".
it.each([
  { types: [], views: [] },
  { types: ['blogging'], views: ['1 vn-attachment-blog'] },
  { types: ['planner'], views: ['1 vn-attachment-event'] },
  { types: ['weblink', 'unheard-of'], views: ['2 vn-attachment-link'] },
  { types: ['unheard-of', 'image', 'image'], views: ['2 tile', '1 vn-attachment-link'] },
  { types: ['internal', 'dropbox', 'onedrive', 'googledrive'], views: ['4 vn-attachment-file'] },
  { types: ['power-bi'], views: ['1 vn-attachment-file'] },
  { types: ['video-file'], views: ['1 vn-attachment-video'] },
  { types: ['youtube'], views: ['1 vn-attachment-youtube'] },
  { types: ['vimeo'], views: ['1 vn-attachment-vimeo'] },
  { types: several(5, 'task'), views: ['4 vn-attachment-task'] },
  { types: ['task'], more: { link: 'elsewhere' }, views: [] },
  { types: ['dropbox-image', ...several(3, 'image')], views: ['4 tile'] },
])('$types are shown as $views', async ({ types, more, views }) => {
  expect(count((await show(types, more)).page)).toEqual(views);
});

it.each(['blogging', 'planner', 'task', 'internal', 'video-file'])(
  '%s without a title is shown as "Untitled"',
  async (type) => {
    const { page } = await show([type], { title: undefined, filename: undefined });
    expect(page.textContent).toContain('Untitled');
    expect(page.innerHTML).not.toContain('undefined');
  },
);

it('toggles between the first four documents and all of them', async () => {
  const { fixture, page } = await show(several(6, 'internal'));
  const button = page.querySelector<HTMLElement>(':scope > button')!;
  const seen = [];
  // Each turn records the state before its click, so three turns show the initial view, the full
  // one and the partial one again. With six files and a limit of four, two are hidden.
  for (let turn = 0; turn < 3; turn++) {
    seen.push([page.querySelectorAll('vn-attachment-file').length, button.textContent.trim()]);
    button.click();
    await fixture.whenStable();
  }
  expect(seen).toEqual([
    [4, '(+2)\u00a0Show more'],
    [6, 'Show Less'],
    [4, '(+2)\u00a0Show more'],
  ]);
});

it('the last of four tiles shows the number of further pictures, and opens its own picture', async () => {
  // Seven pictures, of which four are shown, leave the 3 in "+3". The fourth tile has index 3 and
  // therefore id 3, which the request must contain.
  const { page } = await show(['private-image', ...several(6, 'image')]);
  const sent: ViewerRequest[] = [];
  TestBed.inject(Broadcaster)
    .on('TOGGLE_IMAGE_DISPLAY')
    .subscribe((request) => sent.push(request));
  const tiles = page.querySelectorAll('button');
  tiles[3].click();
  expect(Array.from(tiles, (tile) => tile.textContent.trim())).toEqual(['', '', '', '+3']);
  expect(sent).toEqual([{ objid: 152, id: 3, type: 'img' }]);
});
