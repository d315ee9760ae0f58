/*
 * Joins the deeds of all areas into one list, `deeds`, and derives from it `deletions`, which
 * couples each deletion with a change to the same kind of record. Both are built once, when the
 * module is loaded. The coupling works by name, so renaming a deed in its own module means
 * changing `pairs` here as well.
 */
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

/**
 * The first name is the deletion and the second the change. Both must be spelled exactly as in the
 * `name` of the deed.
 */
const pairs = [
  ['deleting a message', 'editing a message'],
  ['deleting a reply', 'editing a reply'],
  ['deleting a note', 'renaming a note'],
  ['deleting a picture', 'renaming a picture'],
  ['deleting a document', 'renaming a document'],
  ['deleting an event', 'renaming an event'],
  ['deleting a task', 'renaming a task in its details'],
  ['deleting a task schedule', 'renaming a task schedule'],
  ['deleting a context', 'renaming a context'],
  ['deleting an Oxel', 'renaming an Oxel'],
  ['deleting a group', 'renaming a group'],
  ['deleting a bio in an Oxel', 'changing the title of a bio in an Oxel'],
  ['deleting a training document', 'changing the note of a training document'],
  ['deleting a document type', 'renaming a document type'],
  ['deleting the costs of an article', 'renaming an article in the costs'],
  ['deleting a machine parameter', 'renaming a machine parameter'],
  ['deleting a job', 'changing the barcode of a job'],
];

/**
 * Returns the first deed with this name, so names should be unique. The `!` only satisfies the
 * type checker: `find` gives undefined for an unknown name.
 */
const deedNamed = (name: string) => deeds.find((deed) => deed.name === name)!;

/** Deletions, each with a deed that changes the same record. */
export const deletions = pairs.map(([deletion, change]) => ({
  deleting: deedNamed(deletion),
  changing: deedNamed(change),
}));
