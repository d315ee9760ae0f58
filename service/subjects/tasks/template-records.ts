/*
 * Turns stored recurring tasks into the records that requests answer with. `templateRecord`
 * extends the result of `savedTemplate`, so a field added there also appears in the list of a box.
 * The next run is computed from the current time whenever a record is built.
 */
import type { SavedTemplate, TaskTemplate } from '../../../src/contract/tasks';
import { wallClock } from '../../clock';
import { bit } from '../../requests/bit';
import { boxWithId } from '../boxes/tree';
import { groupsOf, mayEdit } from '../groups/membership';
import { Person, personWithId } from '../people/data';
import { StoredTaskTemplate, taskTemplates } from './data';
import { fullName } from './records';
import { nextRun } from './runs';

/** Recurring tasks of this box, without those of the contexts below it. Newest first. */
export const templatesIn = (boxId: unknown, reader: Person): TaskTemplate[] =>
  taskTemplates.all
    .filter((template) => template.boxId === Number(boxId))
    .map((template) => templateRecord(template, reader));

/**
 * Authors keep this right whatever `mayEdit` says about them. For anybody else the box is looked
 * up and has to exist.
 */
export const mayChangeTemplate = (person: Person, { authorId, boxId }: StoredTaskTemplate): boolean =>
  authorId === person.id || mayEdit(person, boxWithId(boxId)!);

/** Record of a recurring task in the list of its box. */
const templateRecord = (template: StoredTaskTemplate, reader: Person): TaskTemplate => ({
  ...savedTemplate(template),
  objid: template.boxId,
  objname: boxWithId(template.boxId)!.name,
  language: personWithId(template.authorId).language,
  edit: bit(mayChangeTemplate(reader, template)),
});

/** Record of a recurring task that was created or changed. */
export function savedTemplate(template: StoredTaskTemplate): SavedTemplate {
  // Taken out so that they don't leave in stored form: the record has `box_id`, the author's full
  // name, and groups with names instead. A stored group id that the box no longer has is dropped
  // from the record.
  const { boxId, authorId, groupIds, ...planned } = template;
  return {
    ...planned,
    box_id: boxId,
    assigned_to_detail: nameOf(template.assigned_to),
    responsible_detail: nameOf(template.responsible),
    groups: groupsOf(boxId)
      .filter(({ id }) => groupIds.includes(id))
      .map(({ id, name }) => ({ id, name })),
    author: fullName(authorId),
    next_run: nextRun(template, wallClock(Date.now())),
  };
}

function nameOf(personId: number): { name: string; surname: string } {
  const { name, surname } = personWithId(personId);
  return { name, surname };
}
