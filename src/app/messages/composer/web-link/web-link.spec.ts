import { WebLink } from './web-link';

it.each([
  { link: 'www.noce.it', sent: 'http://www.noce.it', isComplete: true },
  // An incomplete URL stays as it was typed, so that a draft can restore it.
  { link: 'noce.it', sent: 'noce.it', isComplete: false },
])('"$link"', ({ link, sent, isComplete }) => {
  const attachment = new WebLink({ type: 'weblink', link, filename: 'Noce' });
  expect(attachment.isComplete()).toBe(isComplete);
  expect(attachment.extradata()).toEqual({ type: 'weblink', content: 'files', link: sent, filename: 'Noce' });
});
