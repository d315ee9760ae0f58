/*
 * Checks which file names each kind of registry accepts, and how the extension of a PDF is
 * rewritten.
 */
import { refusalOf, withLowerCaseExtension } from './accepted-file';

// A row without `refusal` expects the file to be accepted. The name "pdf" is refused because it
// has no dot, and "scan.pdf.exe" because only the end of the name counts.
it.each([
  { name: 'scan.pdf', registry: 'EMPLOYEE' },
  { name: 'SCAN.PDF', registry: 'EMPLOYEE' },
  { name: 'scan.pdf.exe', registry: undefined, refusal: 'TRAINING.ONLY_PDF' },
  { name: 'model.obj', registry: 'SEDE', refusal: 'TRAINING.ONLY_PDF' },
  { name: 'pdf', registry: 'EMPLOYEE', refusal: 'TRAINING.ONLY_PDF' },
  { name: 'scan.LAZ', registry: 'ARTPIECE' },
  { name: 'plan.pdf', registry: 'ARTPIECE' },
  { name: 'model.obj', registry: 'PROJECT' },
  { name: 'photo.jpg', registry: 'PROJECT', refusal: 'TRAINING.ONLY_MODELS' },
] as const)('$name for $registry: $refusal', ({ name, registry, ...expected }) => {
  expect(refusalOf(name, registry)).toBe('refusal' in expected ? expected.refusal : undefined);
});

it('changes the extension of PDF files to lower case, and leaves other names alone', async () => {
  // The first dot shows that just the last extension is replaced. Type and content are checked
  // since renaming creates a new `File`.
  const paper = withLowerCaseExtension(new File(['bytes'], 'SCAN.1.PDF', { type: 'application/pdf' }));
  expect([paper.name, paper.type, await paper.text()]).toEqual(['SCAN.1.pdf', 'application/pdf', 'bytes']);
  expect(withLowerCaseExtension(new File([], 'scan.LAZ')).name).toBe('scan.LAZ');
});
