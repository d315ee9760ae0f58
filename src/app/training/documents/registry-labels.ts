import type { RegistryType } from '../../../contract/training';
import type { TextKey } from '../../startup/translations';

/**
 * Labels that differ between documents of people, of works of art and of other things. `items` asks the user to select
 * people or things, `owners` is the heading of a list of people or things that share an attribute.
 */
type Term = 'docTypes' | 'items' | 'owners' | 'role' | 'issued' | 'issuedFrom' | 'issuedUntil';

const defaultTerms: Record<Term, TextKey> = {
  docTypes: 'PHRASE.LABEL_348',
  items: 'PHRASE.LABEL_8032',
  owners: 'NOUNS.TITLE',
  role: 'PHRASE.LABEL_8034',
  issued: 'PHRASE.LABEL_351',
  issuedFrom: 'PHRASE.LABEL_8022',
  issuedUntil: 'PHRASE.LABEL_8023',
};

const termsByRegistry: Partial<Record<RegistryType, Partial<Record<Term, TextKey>>>> = {
  EMPLOYEE: { items: 'PHRASE.LABEL_350', owners: 'PHRASE.LABEL_8026', role: 'PHRASE.LABEL_8033' },
  ARTPIECE: {
    docTypes: 'TRAINING.CHOOSE_DOC',
    items: 'TRAINING.CHOOSE_ARTWORKS',
    issued: 'VERBS.CREATED',
    issuedFrom: 'TRAINING.CREATED_AFTER',
    issuedUntil: 'TRAINING.CREATED_BEFORE',
  },
};

/** Returns the terms for documents of people, of works of art or of other things. */
export const labelsFor = (type?: RegistryType): Record<Term, TextKey> => ({
  ...defaultTerms,
  ...(type && termsByRegistry[type]),
});
