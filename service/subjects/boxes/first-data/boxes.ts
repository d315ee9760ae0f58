/*
 * Turns both lists of seed Oxels into box rows, each parent before its children.
 */
import { once } from '../../../data/once';
import { furtherOxels } from './further-oxels';
import { boxesOf } from './outline';
import { oxels } from './oxels';

export const oxelRows = () => [...oxels, ...furtherOxels];

export const firstBoxes = once(() => oxelRows().flatMap(boxesOf));
