import type { RegistryType } from '../../../../contract/training';
import type { TextKey } from '../../../startup/translations';

/** What a 3D model can be made of, or a paper about it. */
const modelOrPaper = /\.(rvt|pdf|obj|xyz|las|laz|ply|bin|ascii)$/i;
const paper = /\.pdf$/i;

/** Why documents of such a registry don't take a file of this name, if they don't. */
export function refusalOf(name: string, registryType: RegistryType | undefined): TextKey | undefined {
  if (registryType === 'ARTPIECE' || registryType === 'PROJECT') {
    return modelOrPaper.test(name) ? undefined : 'TRAINING.ONLY_MODELS';
  }
  return paper.test(name) ? undefined : 'TRAINING.ONLY_PDF';
}

/** Many scanners write "SCAN.PDF". The service has only ever been sent papers with a small ending. */
export const withSmallEnding = (file: File): File =>
  paper.test(file.name) ? new File([file], file.name.replace(paper, '.pdf'), file) : file;
