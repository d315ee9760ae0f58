import english from '../../locales/locale-en.json';
import italian from '../../locales/locale-it.json';

it('both languages have the same texts', () => {
  expect(keys(english)).toEqual(keys(italian));
});

function keys(tree: object): string[] {
  return Object.entries(tree).flatMap(([key, branch]) =>
    typeof branch === 'string' ? [key] : keys(branch).map((rest) => `${key}.${rest}`),
  );
}
