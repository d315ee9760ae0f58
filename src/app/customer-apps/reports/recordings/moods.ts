import {
  mdiEmoticonConfusedOutline,
  mdiEmoticonHappyOutline,
  mdiEmoticonNeutralOutline,
  mdiEmoticonSadOutline,
} from '@mdi/js';

import type { Sentiment } from '../../../../contract/reports';
import type { TextKey } from '../../../startup/translations';

/** Name and icon of each mood that a voice can have. The colours are in `moods.scss`. */
export const moods: Readonly<Record<Sentiment, { name: TextKey; icon: string }>> = {
  POSITIVE: { name: 'RECORDINGS.POSITIVE', icon: mdiEmoticonHappyOutline },
  NEGATIVE: { name: 'RECORDINGS.NEGATIVE', icon: mdiEmoticonSadOutline },
  NEUTRAL: { name: 'RECORDINGS.NEUTRAL', icon: mdiEmoticonNeutralOutline },
  MIXED: { name: 'RECORDINGS.MIXED', icon: mdiEmoticonConfusedOutline },
};
