import { pastedMarkup } from './paste';

it('what is pasted keeps its structure and loses its looks', () => {
  const pasted =
    '<b style="font-weight: normal"><p style="font-family: Arial; text-align: right">a</p></b>' +
    '<img src="data:image/png;base64,AA"><img src="https://noce.it/a.png" onerror="alert(1)">';
  expect(pastedMarkup(pasted)).toBe(
    '<b style="font-weight: normal;"><p style="text-align: right;">a</p></b>' +
      '<img src="https://noce.it/a.png" loading="lazy">',
  );
});
