/*
 * Turns a document type into a picker entry named by its title.
 */
import type { DocType } from '../../../contract/training';
import type { Pickable } from '../../ui/picker/pickable';

export const pickableDocType = ({ id, title }: Pick<DocType, 'id' | 'title'>): Pickable => ({
  id,
  name: title,
});
