import type { RegistryType } from '../../../../contract/training';
import type { TextKey } from '../../../startup/translations';

/** Files from which 3D models are made, or PDF. */
const modelOrPdf = /\.(rvt|pdf|obj|xyz|las|laz|ply|bin|ascii)$/i;
const pdf = /\.pdf$/i;

/** Returns why documents in this type of registry don't accept a file, or `undefined` if they do. */
export function refusalOf(name: string, registryType: RegistryType | undefined): TextKey | undefined {
  if (registryType === 'ARTPIECE' || registryType === 'PROJECT') {
    return modelOrPdf.test(name) ? undefined : 'TRAINING.ONLY_MODELS';
  }
  return pdf.test(name) ? undefined : 'TRAINING.ONLY_PDF';
}

/**
 * Many scanners name their files "SCAN.PDF". The service has only ever received PDF files with a lower-case extension.
 */
export const withLowerCaseExtension = (file: File): File =>
  pdf.test(file.name) ? new File([file], file.name.replace(pdf, '.pdf'), file) : file;
