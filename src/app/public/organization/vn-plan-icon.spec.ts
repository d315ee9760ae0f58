/*
 * Renders each markup sample in the icon component and compares the resulting HTML with a fully
 * anchored pattern, so leftover scripts or attributes fail the match.
 */
import { TestBed } from '@angular/core/testing';

import { VnPlanIcon } from './vn-plan-icon';

it.each([
  {
    markup: '<svg viewBox="0 0 9 9" onload="alert(1)"><path id="a" d="M0 0h9v9z"/></svg>',
    shown: /^<img src="data:image\/svg\+xml,[^"]*viewBox[^"]*M0%200h9v9z[^"]*" loading="lazy">$/,
  },
  { markup: '<img src="/plan.png" onerror="alert(1)">', shown: /^<img src="\/plan.png" loading="lazy">$/ },
  { markup: '<script>alert(1)</script><a href="https://a.example">★</a>', shown: /^<a>★<\/a>$/ },
])('removes scripts, listeners and links from $markup', async ({ markup, shown }) => {
  const fixture = TestBed.createComponent(VnPlanIcon);
  fixture.componentRef.setInput('markup', markup);
  fixture.detectChanges();
  // The sanitizer arrives through a dynamic import, so the content stays empty until that
  // resolves.
  await vi.waitFor(() => {
    fixture.detectChanges();
    expect(fixture.nativeElement.innerHTML).toMatch(shown);
  });
});
