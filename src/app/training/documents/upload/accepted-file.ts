import type { RegistryType } from '../../../../contract/training';
import type { TextKey } from '../../../startup/translations';

/** PDF, and the formats from which 3D models are made. */
const modelOrPdf = /\.(rvt|pdf|obj|xyz|las|laz|ply|bin|ascii)$/i;
const pdf = /\.pdf$/i;

/**
 * Returns why a file can't be attached to a document, or `undefined` if it can. Only documents of artworks and projects
 * accept the files of 3D models.
 */
export function refusalOf(name: string, registryType: RegistryType | undefined): TextKey | undefined {
  if (registryType === 'ARTPIECE' || registryType === 'PROJECT') {
    return modelOrPdf.test(name) ? undefined : 'TRAINING.ONLY_MODELS';
  }
  return pdf.test(name) ? undefined : 'TRAINING.ONLY_PDF';
}

/** Changes the extension ".PDF", which many scanners use, to ".pdf". The service may not accept capitals. */
export const withLowerCaseExtension = (file: File): File =>
  pdf.test(file.name) ? new File([file], file.name.replace(pdf, '.pdf'), file) : file;
