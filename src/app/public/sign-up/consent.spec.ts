/*
 * Counts the consents for a brand and kind of sign-up: four general ones, plus two where the
 * brand's own policies apply.
 */
import { consentTo } from './consent';

it.each([
  { cluster: 'vontrel', signUp: 'free', consents: 4 },
  { cluster: 'kestrano', signUp: 'free', consents: 4 },
  { cluster: 'pallido', signUp: 'free', consents: 6 },
  { cluster: 'kestrano', signUp: 'invited', consents: 6 },
  { cluster: 'pallido', signUp: 'invited', consents: 6 },
] as const)('signing up in $cluster, $signUp, takes $consents consents', ({ cluster, signUp, consents }) => {
  expect(Object.keys(consentTo(cluster, signUp))).toHaveLength(consents);
});
