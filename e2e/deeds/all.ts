import { boxDeeds } from './boxes';
import { contentDeeds } from './content';
import { costDeeds } from './costs';
import type { Deed } from './deed';
import { itemDeeds } from './items';
import { machineDeeds } from './machines';
import { messageDeeds } from './messages';
import { morvikDeeds } from './morvik';
import { morvikHoursDeeds } from './morvik-hours';
import { pairDeeds } from './morvik-pairs';
import { morvikStationDeeds } from './morvik-stations';
import { peopleDeeds } from './people';
import { shopDeeds } from './shop';
import { taskDeeds } from './tasks';
import { trainingDeeds } from './training';

export const deeds: readonly Deed[] = [
  ...messageDeeds,
  ...contentDeeds,
  ...taskDeeds,
  ...boxDeeds,
  ...peopleDeeds,
  ...trainingDeeds,
  ...shopDeeds,
  ...itemDeeds,
  ...costDeeds,
  ...machineDeeds,
  ...morvikDeeds,
  ...pairDeeds,
  ...morvikHoursDeeds,
  ...morvikStationDeeds,
];
