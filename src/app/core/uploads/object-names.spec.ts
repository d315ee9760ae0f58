/*
 * Checks the names under which files are stored: cleaning, numbering by milliseconds, and
 * numbering by seconds for files of a record. The latest number and the set of taken names belong
 * to the module and outlive a single test, so the order of the cases matters.
 */
import { cleanedName, ownName, timedName } from './object-names';

const called = (name: string) => new File([], name);

describe('names of files in the storage', () => {
  it.each([
    ['my (1) file!.pdf', 'my 1 file.pdf'],
    ['a.pdf.b.pdf', 'a.pdf.b.pdf'],
    ['"Età" & co.c++', 'Età  co.c++'],
    ['README', 'README'],
    ['???', 'file'],
  ])('%s becomes %s', (name, cleaned) => expect(cleanedName(name)).toBe(cleaned));

  it('never uses a name twice, even after the local storage was cleared', () => {
    vi.spyOn(Date, 'now').mockReturnValue(4e12);
    // With the clock standing still, `numbered` counts on from the latest number: 4000000000000,
    // then ...001 and ...002, whatever the file is called.
    const names = ['image.jpg', 'image.jpg', 'README'].map((name) => ownName(called(name), 'me'));
    vi.mocked(Date.now).mockReturnValue(5e12);
    localStorage.clear();
    names.push(ownName(called('image.jpg'), 'me'));
    expect(names).toEqual([
      'me/image 4000000000000.jpg',
      'me/image 4000000000001.jpg',
      'me/README 4000000000002',
      'me/image 5000000000000.jpg',
    ]);
  });

  it.each([
    { name: 'photo.jpg', key: 'photo_60.jpg' },
    { name: 'a b.pdf', key: 'a%20b_60.pdf' },
    { name: 'README', key: 'README_60' },
    { name: 'x.pdf.pdf', base: 'certificate_7', key: 'certificate_7_60.pdf' },
    { name: 'x.pdf.pdf', key: 'x.pdf_60.pdf' },
    // `certificate_7_60.pdf` is already taken by an earlier case, so the next second is used.
    { name: 'y.pdf', base: 'certificate_7', key: 'certificate_7_61.pdf' },
  ])('$name of a record becomes $key', ({ name, base, key }) => {
    // Rounded down, 60,999 ms are 60 seconds, hence the `_60` in the keys.
    vi.spyOn(Date, 'now').mockReturnValue(60_999);
    expect(timedName('cognito/kmxdata/1/2/', base)(called(name), 'me')).toBe(`cognito/kmxdata/1/2/${key}`);
  });
});
