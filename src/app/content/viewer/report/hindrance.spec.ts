/*
 * Checks which reports may be requested, mainly by URLs that resemble the configured viewer but
 * lead elsewhere.
 */
import { hindrance } from './hindrance';

const VIEWER = 'https://reports.example/embed/';
const FOREIGN = 'MISC.FOREIGN_REPORT';

// URLs are compared after parsing. Capitals and the default port 443 disappear, so the second URL
// is allowed, while port 8443 remains part of the host. `/embed/../sign-out` becomes `/sign-out`,
// and `/embedded/a` doesn't start with `/embed/`.
it.each([
  ['https://reports.example/embed/?reportId=a', undefined],
  ['https://REPORTS.example:443/embed/a?next=https://other.example/', undefined],
  ['', 'PHRASE.LABEL_8039'],
  ['https://reports.example.other.example/embed/a', FOREIGN],
  ['https://reports.example@other.example/embed/a', FOREIGN],
  ['https://other.example/https://reports.example/embed/a', FOREIGN],
  ['https://reports.example:8443/embed/a', FOREIGN],
  ['https://reports.example/embedded/a', FOREIGN],
  ['https://reports.example/embed/../sign-out', FOREIGN],
  ['https://reports.example/embed/%2e%2e/sign-out', FOREIGN],
  ['http://reports.example/embed/a', FOREIGN],
  ['blob:https://reports.example/embed/a', FOREIGN],
  ['javascript://reports.example/embed/%0Aalert(1)', FOREIGN],
  ['/embed/a', FOREIGN],
])('allows only URLs below the configured viewer: %s', (embed_url, expected) => {
  expect(hindrance({ embed_url, report_id: 'a', token: 'token' }, VIEWER)).toBe(expected);
});

// The order of the checks matters: the token is only looked at once the URL has passed.
it('tells whether the report, its token or the viewer is missing', () => {
  const access = { embed_url: 'https://reports.example/embed/a', report_id: 'a', token: '' };
  expect(hindrance(null, VIEWER)).toBe('PHRASE.LABEL_8039');
  expect(hindrance(access, VIEWER)).toBe('PHRASE.LABEL_8040');
  expect(hindrance({ ...access, token: 'token' }, '')).toBe(FOREIGN);
});
