import { WebLink } from './web-link';

it.each([
  { link: 'www.noce.it', sent: 'http://www.noce.it' },
  { link: 'http://noce.it/R&D', sent: 'http://noce.it/R&D' },
  { link: 'Https://noce.it', sent: 'Https://noce.it' },
  { link: 'https://noce-chiaro.it', sent: 'https://noce-chiaro.it' },
  { link: 'Guarda qui:\nwww.noce.it domani', sent: 'http://www.noce.it' },
  { link: '(https://noce.it).', sent: 'https://noce.it' },
  { link: 'Sito:https://noce.it/a, e basta', sent: 'https://noce.it/a' },
  { link: 'ftp://www.noce.it', sent: 'http://www.noce.it' },
  { link: 'https://noce.it/(a)?b=www.c.it', sent: 'https://noce.it/(a)?b=www.c.it' },
  {
    link: 'https://noce.it/Documenti condivisi/Preventivo 2.pdf',
    sent: 'https://noce.it/Documenti%20condivisi/Preventivo%202.pdf',
  },
  { link: 'https://noce.it/a https://noce.it/b', sent: 'https://noce.it/a' },
  { link: 'https://noce.it domani', sent: 'https://noce.it' },
  { link: '', isComplete: false },
  { link: 'noce.it', isComplete: false },
  { link: 'www.n.i', isComplete: false },
  { link: 'http://wwwnoce.it', isComplete: false },
  { link: 'http://www.noce', isComplete: false },
  { link: 'http://-noce.it', isComplete: false },
  { link: 'http://officina:8080', isComplete: false },
  { link: 'ftp://noce.it', isComplete: false },
])('"$link"', ({ link, sent = link, isComplete = true }) => {
  const attachment = new WebLink({ type: 'weblink', link, filename: 'Noce' });
  expect(attachment.isComplete()).toBe(isComplete);
  // What is not complete yet comes back from a draft as it was written.
  expect(attachment.extradata()).toEqual({ type: 'weblink', content: 'files', link: sent, filename: 'Noce' });
});
