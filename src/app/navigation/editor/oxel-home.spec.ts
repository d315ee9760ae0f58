import { asksForHome, preselectedTemplate } from './oxel-home';

const cluster = (shortname: string) => ({ id: 1, shortname, title: '', image: '' });

it.each([
  { present: 'vontrel', isForced: false, asks: true },
  { present: 'vontrel', isForced: true, asks: false },
  { present: 'kestrano', isForced: false, asks: false },
  // This brand needs an organization, which the user has to choose.
  { present: 'pallido', isForced: true, asks: true },
  { present: undefined, isForced: true, asks: true },
])('asks where a new Oxel belongs in $present, forced $isForced: $asks', ({ present, isForced, asks }) => {
  expect(asksForHome(present ? cluster(present) : undefined, isForced)).toBe(asks);
});

it.each([
  { shortname: 'kestrano', language: 'it', chosen: '3' },
  { shortname: 'kestrano', language: 'en', chosen: '4' },
  { shortname: 'vontrel', language: 'it', chosen: '' },
])('selects template "$chosen" for $shortname ($language)', ({ shortname, language, chosen }) => {
  const offered = [3, 4].map((id) => ({ id, name: '', description: '' }));
  expect(preselectedTemplate(cluster(shortname), offered, language)).toBe(chosen);
  expect(preselectedTemplate(cluster(shortname), [], language)).toBe('');
});
