/*
 * Checks where signing in leads when user 1 has an unfinished payment for organization 22: user 2
 * isn't affected by it.
 */
import { PURCHASE } from './target-state';
import { keepUnfinishedPayment, purchaseToContinue } from './unfinished-payments';

beforeEach(() => [localStorage, sessionStorage].forEach((storage) => storage.clear()));

// `/register` names no organization, so the payment's URL replaces it. The last page has `org=22`,
// like the payment, and is kept with its `action`.
it.each([
  { what: 'nothing', userId: 2, page: undefined, next: undefined },
  { what: 'the page of this window', userId: 2, page: '/register', next: '/register' },
  { what: 'an unfinished payment', userId: 1, page: '/register', next: /pallido&org=22$/ },
  { what: 'the page of that payment', userId: 1, page: '/pay?org=22&action=place', next: /action=place$/ },
])('signing in continues with $what', ({ userId, page, next }) => {
  keepUnfinishedPayment({ userId: 1, organizationId: 22, orderId: 7, begunAt: 1, planId: 3 });
  if (page) {
    sessionStorage.setItem(PURCHASE, page);
  }
  const address = purchaseToContinue(userId);
  if (next) {
    expect(address).toMatch(next);
  } else {
    expect(address).toBeUndefined();
  }
});
