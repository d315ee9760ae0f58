import { WebLink } from './web-link';

it.each([
  { link: 'www.noce.it', sent: 'http://www.noce.it', isComplete: true },
  // What is not complete yet comes back from a draft as it was written.
  { link: 'noce.it', sent: 'noce.it', isComplete: false },
])('"$link"', ({ link, sent, isComplete }) => {
  const attachment = new WebLink({ type: 'weblink', link, filename: 'Noce' });
  expect(attachment.isComplete()).toBe(isComplete);
  expect(attachment.extradata()).toEqual({ type: 'weblink', content: 'files', link: sent, filename: 'Noce' });
});
