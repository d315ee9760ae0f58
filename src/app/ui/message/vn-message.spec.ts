/*
 * Drives the message card through its DOM while the test itself answers every HTTP request. `show`
 * creates a card, `press` and `write` act as the user would, and `asked` waits for the request
 * that follows, so that each test decides when a response arrives and what it says. Cards created
 * within one test share the same injected services, which is how the tests check that drafts,
 * replies and viewers are kept in step between cards.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import type { Message, Reply } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';
import { MessageSyncService } from '../../core/message-sync-service';
import { Auth } from '../../session/auth';
import { Translations } from '../../startup/translations';
import { VnMessage } from './vn-message';

/**
 * The `author_id` equals the id of the user provided in `beforeEach`, so by default the card
 * belongs to the user and can be edited. The `objid` reappears in the URL that `lookUp` waits for.
 */
const message = {
  id: 'm1',
  content: 'Lunch at noon?',
  date: '2026-03-09 14:30:00',
  author: 'Anna Ferri',
  author_id: 1,
  objid: 5,
  objname: 'Kitchen',
  placeid: 2,
  placename: 'Home',
  message_seen: 0,
  attachments: [] as Message['attachments'],
} as Message;

/**
 * One more than the `replyLimit` of 3 that `show` sets: all four leave one hidden, while
 * `slice(1)` fits exactly.
 */
const replies = ['Yes', 'No', 'Later', 'Why?'].map(
  (content, at) => ({ id: `r${at}`, replyto: 'm1', content, date: message.date, author: 'Bruno' }) as Reply,
);

let service: HttpTestingController;

beforeEach(async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      { provide: Auth, useValue: { user: signal({ id: 1 }) } },
    ],
  });
  // The first `inject` creates the injector, so the providers have to be configured before it.
  service = TestBed.inject(HttpTestingController);
  // The tests find buttons by their English labels, so the translations must be there before a
  // card is rendered.
  await TestBed.inject(Translations).use('en');
});

/**
 * Later spreads win: flags of `{ replyLimit: undefined }` replace the 3 and give a card that shows
 * all replies.
 */
async function show(inputs: Partial<Message> = {}, flags: object = {}): Promise<ComponentFixture<VnMessage>> {
  const fixture = TestBed.createComponent(VnMessage);
  const all = { message: { ...message, ...inputs }, replyLimit: 3, ...flags };
  Object.entries(all).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  return fixture;
}

/**
 * Requests may go out only after some asynchronous steps, hence the retries. `expectOne` also
 * throws if several requests match, so each use proves that there was just one. It takes the
 * request out of the queue, and the next call finds a newer one.
 */
const asked = (what: string): Promise<TestRequest> =>
  vi.waitFor(() => service.expectOne(({ url, body }) => url.endsWith(what) || body?.action === what));

/** Answers the request for the latest text of the message, which may have been edited on another device. */
const lookUp = async (latest: object = [message]): Promise<void> =>
  (await asked('context/5/messages')).flush(latest);

const text = ({ nativeElement }: ComponentFixture<VnMessage>): string => nativeElement.textContent;

async function press(fixture: ComponentFixture<VnMessage>, name: string): Promise<void> {
  // Menus are rendered outside of the card.
  const all = [fixture.nativeElement, document.querySelector('.cdk-overlay-container')];
  const buttons = all.flatMap((part) => [...(part?.querySelectorAll('button') ?? [])]);
  // Buttons with only an icon are found by their `ariaLabel`. The card's buttons come before those
  // of the menu, and the first match is clicked. Without a match, the call throws and the test
  // fails.
  buttons.find((button) => `${button.textContent} ${button.ariaLabel}`.includes(name)).click();
  await fixture.whenStable();
}

async function write(fixture: ComponentFixture<VnMessage>, text: string): Promise<void> {
  const field = fixture.nativeElement.querySelector('textarea');
  field.value = text;
  // Setting `value` from code fires no event, so the form would not notice the new text.
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
}

// Editing needs the user's own message in a card that isn't single, and deleting needs a `delperm`
// of '1'. In the third row the author is the user, but `isSingle` rules out editing, which leaves
// only Delete.
it.each([
  { whose: 'own', author_id: 1, entries: ['Edit'] },
  { whose: 'own, alone', author_id: 1, isSingle: true, entries: [] },
  { whose: 'own, alone, may delete', author_id: 1, delperm: '1', isSingle: true, entries: ['Delete'] },
  { whose: 'another, may delete', author_id: 2, delperm: '1', entries: ['Delete'] },
  { whose: 'another', author_id: 2, delperm: '0', entries: [] },
] as const)('offers $entries for a message: $whose', async ({ entries, isSingle, ...rest }) => {
  // Rows without `isSingle` pass `undefined`, which `booleanAttribute` turns into false.
  const fixture = await show(rest, { isSingle });
  expect(fixture.nativeElement.querySelector('vn-message-menu') !== null).toBe(entries.length > 0);
  if (entries.length > 0) {
    await press(fixture, 'Options');
  }
  const items = [...document.querySelectorAll('[mat-menu-item]')];
  expect(items.map((item) => item.textContent?.trim())).toEqual(entries);
});

it('keeps the text of an edit that was refused, even when the card is destroyed', async () => {
  // These tests have no layout, so that nothing would be in sight.
  document.elementFromPoint = () => document.querySelector('vn-message-form');
  const changed = vi.fn();
  TestBed.inject(MessageSyncService).on('messageChanged').subscribe(changed);
  const first = await show();
  await press(first, 'Options');
  await press(first, 'Edit');
  await lookUp();
  await write(first, 'Lunch at one?');
  await press(first, 'Save');
  // The second press must not start a second attempt: two pending look-ups would make `expectOne`
  // in `lookUp` throw.
  await press(first, 'Save');
  await lookUp();
  (await asked('message/m1')).flush({ error: 'Too late' });
  await vi.waitFor(() => expect(text(first)).toContain('Too late'));
  first.destroy();
  // The draft has to outlive both the card and the scope of the box.
  TestBed.inject(BoxScope).end();

  // Nobody presses Edit here. `ngOnInit` finds the stored draft and opens the form by itself.
  const second = await show();
  expect(second.nativeElement.querySelector('textarea').value).toBe('Lunch at one?');
  await press(second, 'Save');
  // A look-up that is refused doesn't stop the edit from being sent.
  await lookUp({ error: 'Nobody may list these' });
  const request = await asked('message/m1');
  expect(request.request.body).toEqual({ content: 'Lunch at one?' });
  request.flush({ success: true });
  await vi.waitFor(() => expect(text(second)).toContain(message.content));
  // Nothing applies the change to the card's input, so the card shows the old text again, while
  // the single broadcast carries the new one. The refused attempt has broadcast nothing.
  expect(changed.mock.calls).toEqual([[{ id: 'm1', content: 'Lunch at one?' }]]);
});

it('sends no reply that consists of white space', async () => {
  const fixture = await show();
  await press(fixture, 'Reply');
  await write(fixture, ' \n ');
  // Submitting the form directly bypasses the button, so the form itself has to refuse the blank
  // text.
  fixture.nativeElement.querySelector('form').dispatchEvent(new Event('submit'));
  service.expectNone(({ body }) => body?.action === 'reply-msg');
});

it('shares the replies between all cards of the message, and loads several new ones by one request', async () => {
  const cards = [await show(), await show({}, { replyLimit: undefined })];
  // Two cards, but one request. Three replies fit the limit of 3, so nothing is hidden.
  (await asked('get-replies')).flush(replies.slice(1));
  await vi.waitFor(() => cards.forEach((card) => expect(text(card)).toContain('Later')));
  expect(text(cards[0])).not.toContain('Show more');

  const sync = TestBed.inject(MessageSyncService);
  const tell = (message_id: string) => sync.broadcast('newReply', { user_id: 2, message_id });
  // Three events for m1 arrive before any response and lead to one request. No card shows m2, and
  // `verify` below confirms that nothing else was requested.
  ['m1', 'm1', 'm2', 'm1'].forEach(tell);
  (await asked('get-replies')).flush(replies);
  await vi.waitFor(() => expect(text(cards[0])).toContain('(+1)\u00a0Show more'));
  // 'Why?' is the fourth reply, so the limited card counts it as +1 and only the unlimited one
  // renders it.
  expect(cards.map((card) => text(card).includes('Why?'))).toEqual([false, true]);
  service.verify();

  // Opening another box clears all replies, but the message may still be visible.
  TestBed.inject(BoxScope).end();
  (await asked('get-replies')).flush([]);
  await vi.waitFor(() => expect(text(cards[1])).not.toContain('Later'));
});

it('reloads the viewers once the user has seen the message, and shows the latest number on all its cards', async () => {
  const fixture = await show({ seen_permission: 1 });
  (await asked('message/view/m1')).flush({ total: 2, users: [] });
  await vi.waitFor(() => expect(text(fixture)).toContain('Seen By 2'));
  const see = (id: string) => TestBed.inject(MessageSyncService).broadcast('messagesSeen', new Set([id]));
  // The event for m2 is ignored, and the two for m1 cause one request.
  ['m2', 'm1', 'm1'].forEach(see);
  (await asked('message/view/m1')).flush({ total: 3, users: [] });
  await vi.waitFor(() => expect(text(fixture)).toContain('Seen By 3'));

  // The number loaded for this second card must also reach the first one, which is checked below.
  await show({ seen_permission: 1, message_seen: 1 });
  (await asked('message/view/m1')).flush({ total: 4, users: [] });
  await vi.waitFor(() => expect(text(fixture)).toContain('Seen By 4'));
});

it('asks again for the replies of all messages whose response was lost, but not after a refusal', async () => {
  const cards = [await show(), await show({ id: 'm2' }), await show({ id: 'm3' })];
  const requestsFor = (...ids: string[]) =>
    vi.waitFor(() => {
      // `match` removes what it finds from the queue, so all expected requests must be pending at
      // the same try.
      const found = service.match(({ body }) => body?.action === 'get-replies');
      expect(found.map(({ request }) => request.body.msgid)).toEqual(ids);
      return found;
    });
  const [lost, alsoLost, refused] = await requestsFor('m1', 'm2', 'm3');
  [lost, alsoLost].forEach((request) => request.error(new ProgressEvent('error')));
  refused.flush({ error: 'Nobody may read these' });
  await vi.waitFor(() =>
    expect(cards.map((card) => text(card).includes('Try again'))).toEqual([true, true, false]),
  );
  const again = cards[0].nativeElement.querySelector('.actions button:last-child');
  again.click();
  // One click retries both lost requests. The exact list also proves that m3, which was refused,
  // isn't asked for again.
  const [first, second] = await requestsFor('m1', 'm2');
  first.flush(replies);
  second.flush([]);
  await vi.waitFor(() => expect(text(cards[1])).not.toContain('Try again'));
  // The button that was clicked stays the same element and now offers the replies. As they arrived
  // after a failure, `VnReplyList` counts all four as late and keeps them hidden until the next
  // click.
  expect([
    cards[0].nativeElement.contains(again),
    again.textContent.trim(),
    text(cards[0]).includes('Later'),
  ]).toEqual([true, '4 replies', false]);
  again.click();
  await vi.waitFor(() => expect(text(cards[0])).toContain('Later'));
});
