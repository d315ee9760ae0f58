import type { TaskTemplate } from '../../../src/contract/tasks';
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

export const mayChangeTemplate = (person: Person, { authorId, boxId }: StoredTaskTemplate): boolean =>
  authorId === person.id || mayEdit(person, boxWithId(boxId)!);

export function templateRecord(template: StoredTaskTemplate, reader: Person): TaskTemplate {
  const { boxId, authorId, groupIds, ...planned } = template;
  const author = personWithId(authorId);
  return {
    ...planned,
    box_id: boxId,
    objid: boxId,
    objname: boxWithId(boxId)!.name,
    assigned_to_detail: nameOf(template.assigned_to),
    responsible_detail: nameOf(template.responsible),
    groups: groupsOf(boxId)
      .filter(({ id }) => groupIds.includes(id))
      .map(({ id, name }) => ({ id, name })),
    author: fullName(authorId),
    next_run: nextRun(template, wallClock(Date.now())),
    language: author.language,
    edit: bit(mayChangeTemplate(reader, template)),
  };
}

function nameOf(personId: number): { name: string; surname: string } {
  const { name, surname } = personWithId(personId);
  return { name, surname };
}
