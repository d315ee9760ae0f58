/*
 * Checks the two decisions about a new Oxel: whether to ask where it belongs, and which template
 * to preselect. Both functions depend on their arguments alone, so a table row is a whole case.
 */
import { asksForHome, preselectedTemplate } from './oxel-home';

/**
 * The tested functions read only `shortname`; the other fields satisfy the type.
 */
const cluster = (shortname: string) => ({ id: 1, shortname, title: '', image: '' });

it.each([
  { present: 'vontrel', keepsBrand: false, asks: true },
  { present: 'vontrel', keepsBrand: true, asks: false },
  { present: 'kestrano', keepsBrand: false, asks: false },
  // This brand needs an organization, which the user has to choose.
  { present: 'pallido', keepsBrand: true, asks: true },
  { present: undefined, keepsBrand: true, asks: true },
])(
  'asks where a new Oxel belongs in $present, keeping the brand $keepsBrand: $asks',
  ({ present, keepsBrand, asks }) => {
    expect(asksForHome(present ? cluster(present) : undefined, keepsBrand)).toBe(asks);
  },
);

// 'vontrel' gets no template although both are offered, since only an academy has one preselected.
it.each([
  { shortname: 'kestrano', language: 'it', chosen: '3' },
  { shortname: 'kestrano', language: 'en', chosen: '4' },
  { shortname: 'vontrel', language: 'it', chosen: '' },
])('selects template "$chosen" for $shortname ($language)', ({ shortname, language, chosen }) => {
  const offered = [3, 4].map((id) => ({ id, name: '', description: '' }));
  expect(preselectedTemplate(cluster(shortname), offered, language)).toBe(chosen);
  // An empty offer gives '' even for 'kestrano': the wanted id must be among those offered.
  expect(preselectedTemplate(cluster(shortname), [], language)).toBe('');
});
